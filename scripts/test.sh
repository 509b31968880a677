#!/usr/bin/env bash
# Builds everything and runs all tests. Takes the name of a preset (release by default, sanitize, threads) and
# further options for CMake.
set -euo pipefail
cd "$(dirname "$0")/.."
preset=${1:-release}
scripts/setup.sh
cmake --preset "$preset" -DKELDRA_WERROR=ON "${@:2}"
cmake --build --preset "$preset"
ctest --preset "$preset" -j "$(nproc)"
