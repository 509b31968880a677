#!/usr/bin/env bash
# Builds the library and runs its main job: the check of a reinforced-concrete column.
set -euo pipefail
cd "$(dirname "$0")/.."
scripts/setup.sh
cmake --preset release >/dev/null
cmake --build --preset release --target column_check
build/release/bin/column_check
