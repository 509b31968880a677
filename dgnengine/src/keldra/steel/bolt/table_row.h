// Reading the fastener tables by name.
#pragma once

#include <cstddef>

#include "platform/mfc.h"

// The row of that name, null without one.
template <class Row, size_t N>
const Row* FindRow(const Row (&table)[N], const CString& name)
{
    for (const Row& row : table)
        if (row.name == name.str()) return &row;
    return nullptr;
}

// One value of it, 0 without one.
template <class Row, size_t N>
double Lookup(const Row (&table)[N], const CString& name, double Row::*column)
{
    const Row* row = FindRow(table, name);
    return row ? row->*column : 0.0;
}
