#!/usr/bin/python3
"""Checks an installed package: every operation that its headers declare for hosts is exported by its libraries.

usage: check_exports.py PREFIX
"""
import pathlib
import subprocess
import sys

from clang.cindex import AccessSpecifier, CursorKind, Diagnostic, Index

OPERATIONS = {CursorKind.FUNCTION_DECL, CursorKind.CXX_METHOD, CursorKind.CONSTRUCTOR, CursorKind.DESTRUCTOR}
SCOPES = {CursorKind.NAMESPACE, CursorKind.CLASS_DECL, CursorKind.STRUCT_DECL}


def declared(scope, folder):
    """The public and protected operations under a folder that have no body in a header."""
    for child in scope.get_children():
        if not child.location.file or not child.location.file.name.startswith(folder):
            continue
        if child.access_specifier == AccessSpecifier.PRIVATE:
            continue
        if child.kind in SCOPES:
            yield from declared(child, folder)
        elif child.kind in OPERATIONS and child.get_definition() is None:
            deleted = child.availability.name == "NOT_AVAILABLE"
            if not (deleted or child.is_pure_virtual_method() or child.is_default_method()):
                yield child


def main(prefix):
    include = prefix / "include"
    libraries = [str(path) for path in prefix.rglob("lib*.so")]
    symbols = subprocess.check_output(["nm", "-D", "--defined-only", "-j", *libraries], text=True)
    exported = set(symbols.split())

    source = "".join(f'#include "{path}"\n' for path in sorted(include.rglob("*.h")))
    options = ["-std=c++20", f"-I{include}", f"-I{include}/keldra"]
    unit = Index.create().parse("all.cpp", options, [("all.cpp", source)])
    faults = [str(d) for d in unit.diagnostics if d.severity >= Diagnostic.Error]

    operations = list(declared(unit.cursor, str(include)))
    for operation in operations:
        name = operation.mangled_name
        # A constructor of an abstract class may exist only in the form for base objects.
        if name not in exported and name.replace("C1E", "C2E") not in exported:
            faults.append(f"{operation.location.file}:{operation.location.line}: {operation.displayname} is not exported")
    print("\n".join(faults) or f"All {len(operations)} operations of the headers are exported.")
    return 1 if faults or not operations else 0


sys.exit(main(pathlib.Path(sys.argv[1]).resolve()))
