#!/usr/bin/env bash
# Formats all sources; with --check only reports those that aren't formatted.
set -euo pipefail
cd "$(dirname "$0")/.."
scripts/setup.sh clang-format
[ "${1:-}" = --check ] && mode=(--dry-run --Werror) || mode=(-i)
find bench dgnengine examples tests \( -name '*.h' -o -name '*.cpp' \) -print0 |
    xargs -0 -P "$(nproc)" -n 20 clang-format "${mode[@]}"
