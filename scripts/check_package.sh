#!/usr/bin/env bash
# Tries the release build as hosts use it: installed, and as a subdirectory of their own project.
set -euo pipefail
cd "$(dirname "$0")/.."
scripts/setup.sh clang python3-clang-14
work=$(mktemp -d)
trap 'rm -rf "$work"' EXIT
prefix=$work/prefix
cmake --install build/release --prefix "$prefix" >/dev/null
diff -r docs "$prefix/share/doc/keldra"

find "$prefix/include" -name '*.h' -print0 | xargs -0 -P "$(nproc)" -I{} \
    g++ -std=c++20 -Wall -Wextra -Werror -fsyntax-only -I"$prefix/include" -I"$prefix/include/keldra" \
    -include {} -x c++ /dev/null
echo "Every header compiles on its own."
scripts/check_exports.py "$prefix"

host() {
    cmake -S "$2/host" -B "$work/$1" -G Ninja "${@:3}" >/dev/null
    cmake --build "$work/$1" | { grep -v '^\[' || true; }
    ctest --test-dir "$work/$1" --output-on-failure --no-tests=error
}
host installed "$prefix/share/keldra/examples" -DCMAKE_PREFIX_PATH="$prefix"
# The host's programs have the names of the examples: this fails if the library brings its own along.
host embedded examples -DKELDRA_SOURCE="$PWD" -DKELDRA_WERROR=ON -DCMAKE_CXX_COMPILER=clang++
