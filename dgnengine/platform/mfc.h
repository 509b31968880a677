// Text and containers with the interfaces that the records and exported classes use.
#pragma once

#include <cstdarg>
#include <cstdint>
#include <initializer_list>
#include <stdexcept>
#include <string>
#include <type_traits>
#include <utility>
#include <vector>

#include "platform/export.h"

using UINT = uint32_t;
#define __int64 int64_t
#ifndef _T
// The ## pastes L onto the argument as written, so it must be a string or character literal; a
// macro name would be prefixed, not expanded.
#define _T(text) L##text
#endif

// Wide text. Comparison is exact unless the name says otherwise.
class PLATFORM_API CString
{
public:
    CString() = default;
    CString(const wchar_t* text) : m_text(text ? text : L"") {}
    CString(const char* utf8);
    CString(std::wstring text) : m_text(std::move(text)) {}
    CString(const wchar_t* text, int length) : m_text(text, length > 0 ? size_t(length) : 0) {}
    CString(wchar_t character, int count = 1) : m_text(count > 0 ? size_t(count) : 0, character) {}

    const wchar_t* c_str() const { return m_text.c_str(); }
    const std::wstring& str() const { return m_text; }

    int GetLength() const { return int(m_text.size()); }
    bool IsEmpty() const { return m_text.empty(); }
    void Empty() { m_text.clear(); }
    // The index must be below GetLength(); the terminating null counts as outside, and asking for
    // it throws.
    wchar_t GetAt(int i) const { return m_text[Checked(i)]; }
    void SetAt(int i, wchar_t character) { m_text[Checked(i)] = character; }
    // Returns a copy of the character, so text[i] cannot be assigned to; changes go through SetAt.
    wchar_t operator[](int i) const { return m_text[Checked(i)]; }

    // Parts of the text; counts and positions are clamped to it.
    CString Left(int count) const;
    CString Right(int count) const;
    CString Mid(int first) const;
    CString Mid(int first, int count) const;

    // Position of a text or character, -1 when missing; an empty text is found at `from`.
    int Find(const CString& text, int from = 0) const;
    int Find(const wchar_t* text, int from = 0) const { return Find(CString(text), from); }
    int Find(const char* text, int from = 0) const { return Find(CString(text), from); }
    int Find(wchar_t character, int from = 0) const;
    int ReverseFind(wchar_t character) const;

    // Number of replaced or removed places.
    int Replace(const CString& from, const CString& to);
    int Remove(wchar_t character);
    CString& MakeUpper();
    CString& MakeLower();
    CString& Trim();

    CString& operator+=(const CString& other)
    {
        m_text += other.m_text;
        return *this;
    }
    friend CString operator+(const CString& a, const CString& b) { return CString(a.m_text + b.m_text); }
    friend CString operator+(const CString& a, const wchar_t* b) { return a + CString(b); }
    friend CString operator+(const wchar_t* a, const CString& b) { return CString(a) + b; }
    friend CString operator+(const CString& a, const char* b) { return a + CString(b); }
    friend CString operator+(const char* a, const CString& b) { return CString(a) + b; }
    // A plain number also lands here and is taken as a character code: text + 65 appends "A", not
    // "65".
    friend CString operator+(const CString& a, wchar_t b) { return a + CString(b); }

    // Negative, 0 or positive.
    int Compare(const CString& other) const { return m_text.compare(other.m_text); }
    // 0 when equal without regard to case.
    int CompareNoCase(const CString& other) const;

    friend bool operator==(const CString& a, const CString& b) { return a.m_text == b.m_text; }
    // A null pointer equals an empty text, in line with the constructor that turns null into one.
    friend bool operator==(const CString& a, const wchar_t* b) { return a.m_text == (b ? b : L""); }
    friend bool operator==(const CString& a, const char* b) { return a == CString(b); }
    // Orders by character code, not alphabetically: "B" comes before "a".
    friend bool operator<(const CString& a, const CString& b) { return a.m_text < b.m_text; }

    // printf-style; %s takes wide text, %S narrow text, and the decimal point is always ".". Arguments that
    // cannot be written leave the format itself.
    template <class F, class... A>
    void Format(const F& format, const A&... args)
    {
        CString text;  // the arguments may be this text
        text.AppendFormat(format, args...);
        m_text = std::move(text.m_text);
    }
    template <class F, class... A>
    void AppendFormat(const F& format, const A&... args)
    {
        // The temporary CString accepts narrow and wide formats alike and lives until the call
        // returns, so its pointer stays valid. Argument turns each text into a pointer, because a
        // class object cannot be read back from a C variadic list.
        AppendArgs(CString(format).c_str(), Argument(args)...);
    }
    void FormatV(const wchar_t* format, va_list args);

private:
    static const wchar_t* Argument(const CString& text) { return text.c_str(); }
    static const wchar_t* Argument(const std::wstring& text) { return text.c_str(); }
    // Everything that is not a text object: numbers go by value, and the decay turns a literal
    // such as "abc" from an array into a const char*.
    template <class T>
    static std::decay_t<const T&> Argument(const T& value)
    {
        return value;
    }
    // The usual variadic promotions apply, so float arrives as double and bool as int. The
    // specifiers must match what arrives: a GetSize() result is 64 bits wide and needs a 64-bit
    // specifier.
    void AppendArgs(const wchar_t* format, ...);
    void AppendV(const wchar_t* format, va_list args);
    size_t Checked(int i) const
    {
        if (i < 0 || size_t(i) >= m_text.size()) throw std::invalid_argument("CString: index");
        return size_t(i);
    }

    std::wstring m_text;
};

// Lets a CString be the key of a Map. Equal texts must hash equally, so this has to stay as exact
// as operator==; if one ignored case, the other would have to as well.
template <>
struct std::hash<CString>
{
    size_t operator()(const CString& text) const { return std::hash<std::wstring>()(text.str()); }
};

// Leading blanks, sign and digits; 0 when there are none, clamped to 32 bits.
PLATFORM_API int _wtoi(const wchar_t* text);
PLATFORM_API double _wtof(const wchar_t* text);

namespace platform {

// Growing array; every access by index is checked and throws std::invalid_argument.
template <class T>
class Array
{
    // Elements of Array<bool> are real bool objects, so that their addresses can be handed on.
    struct Bool
    {
        // GetData and the iterators step a bool* through these slots, which works because a slot
        // is as large as its one bool. Add no other member.
        bool value = false;
    };
    using Slot = std::conditional_t<std::is_same_v<T, bool>, Bool, T>;

public:
    using value_type = T;
    Array() = default;
    Array(std::initializer_list<T> items)
    {
        m_items.reserve(items.size());
        for (const T& item : items) m_items.push_back(Make(item));
    }

    int64_t GetSize() const { return int64_t(m_items.size()); }
    int64_t GetCount() const { return int64_t(m_items.size()); }
    // -1 for an empty array, so a loop up to and including it needs a signed index.
    int64_t GetUpperBound() const { return GetSize() - 1; }
    bool IsEmpty() const { return m_items.empty(); }

    void SetSize(int64_t size, int64_t grow = -1)
    {
        if (size < 0) throw std::invalid_argument("CArray: size");
        // The growth is spare room for this call only and is not remembered: SetSize(100, 50) on
        // an empty array without capacity reserves 150 and then holds 100 elements. New elements
        // are value-initialized, so numbers are 0 and bools false.
        if (grow > 0 && size_t(size) > m_items.capacity()) m_items.reserve(size_t(size) + size_t(grow));
        m_items.resize(size_t(size));
    }
    void FreeExtra() { m_items.shrink_to_fit(); }
    // Keeps the memory for reuse; FreeExtra afterwards asks for its release.
    void RemoveAll() { m_items.clear(); }

    int64_t Add(const T& item)
    {
        m_items.push_back(Make(item));
        return GetSize() - 1;
    }
    int64_t Add(T&& item)
    {
        m_items.push_back(Make(std::move(item)));
        return GetSize() - 1;
    }
    int64_t Append(const Array& other)
    {
        const int64_t first = GetSize();
        // Counted before the loop, so that appending an array to itself doubles it instead of
        // chasing its own growing end.
        const size_t count = other.m_items.size();
        m_items.reserve(m_items.size() + count);
        for (size_t i = 0; i < count; ++i) m_items.push_back(other.m_items[i]);
        return first;
    }
    void Copy(const Array& other)
    {
        if (this != &other) m_items = other.m_items;
    }
    void InsertAt(int64_t i, const T& item, int64_t count = 1)
    {
        if (i < 0 || count < 0) throw std::invalid_argument("CArray: index");
        // Copied first, because the item may be an element of this array and the resizing or
        // insertion below can move it. Inserting at 5 into 3 elements first fills places 3 and 4
        // with default values, which leaves 6 elements.
        const Slot slot = Make(item);
        if (i > GetSize()) SetSize(i);
        m_items.insert(m_items.begin() + i, size_t(count), slot);
    }
    void RemoveAt(int64_t i, int64_t count = 1)
    {
        // Written as a subtraction because i + count could overflow. With 5 elements, removing 2
        // from place 3 passes (3 > 3 is false), and removing 3 throws (3 > 2).
        if (i < 0 || count < 0 || i > GetSize() - count) throw std::invalid_argument("CArray: index");
        m_items.erase(m_items.begin() + i, m_items.begin() + i + count);
    }
    void SetAtGrow(int64_t i, const T& item)
    {
        if (i < 0) throw std::invalid_argument("CArray: index");
        // A copy for the same reason as in InsertAt: growing may move the element that the item
        // refers to.
        const Slot slot = Make(item);
        if (i >= GetSize()) SetSize(i + 1);
        m_items[size_t(i)] = slot;
    }

    T& operator[](int64_t i) { return Value(m_items[Checked(i)]); }
    const T& operator[](int64_t i) const { return Value(m_items[Checked(i)]); }
    T& ElementAt(int64_t i) { return (*this)[i]; }
    const T& ElementAt(int64_t i) const { return (*this)[i]; }
    T& GetAt(int64_t i) { return (*this)[i]; }
    const T& GetAt(int64_t i) const { return (*this)[i]; }
    void SetAt(int64_t i, const T& item) { (*this)[i] = item; }

    T* GetData() { return m_items.empty() ? nullptr : &Value(m_items[0]); }
    const T* GetData() const { return m_items.empty() ? nullptr : &Value(m_items[0]); }
    T* begin() { return GetData(); }
    // For an empty array both ends are null, so a range loop runs zero times.
    T* end() { return GetData() + m_items.size(); }
    const T* begin() const { return GetData(); }
    const T* end() const { return GetData() + m_items.size(); }

private:
    template <class U>
    static Slot Make(U&& item)
    {
        if constexpr (std::is_same_v<T, bool>)
            return Slot{bool(item)};
        else
            return Slot(std::forward<U>(item));
    }
    static T& Value(Slot& slot)
    {
        if constexpr (std::is_same_v<T, bool>)
            return slot.value;
        else
            return slot;
    }
    static const T& Value(const Slot& slot) { return Value(const_cast<Slot&>(slot)); }
    size_t Checked(int64_t i) const
    {
        // The cast turns a negative index into a huge one, so a single comparison rejects both
        // sides.
        if (uint64_t(i) >= m_items.size()) throw std::invalid_argument("CArray: index");
        return size_t(i);
    }

    std::vector<Slot> m_items;
};

// Has no definition because a position is never dereferenced: the pointer value is the pair's
// place counted from 1, which keeps null free to mean the end.
struct MapPositionTag;
using MapPosition = MapPositionTag*;

// Map that iterates in insertion order; setting an existing key keeps its place. References to values last
// until a key is added or removed.
template <class KEY, class VALUE>
class Map
{
public:
    using value_type = std::pair<KEY, VALUE>;
    using Position = MapPosition;
    Map() = default;
    explicit Map(int /*block*/) {}
    // Without effect: Index sizes the table from the number of pairs.
    void InitHashTable(UINT /*size*/, bool /*now*/ = true) {}

    int64_t GetCount() const { return int64_t(m_items.size()); }
    int64_t GetSize() const { return int64_t(m_items.size()); }
    bool IsEmpty() const { return m_items.empty(); }
    void RemoveAll()
    {
        m_items.clear();
        // Must be emptied together with m_items; slots left behind would send Find to pairs that
        // no longer exist.
        m_slots.clear();
    }

    VALUE& operator[](const KEY& key)
    {
        const size_t i = Find(key);
        // Find returned the size, which is exactly where Append puts the new pair, so i is valid
        // afterwards.
        if (i == m_items.size()) Append(key, VALUE());
        return m_items[i].second;
    }
    void SetAt(const KEY& key, const VALUE& value)
    {
        const size_t i = Find(key);
        if (i == m_items.size())
            Append(key, value);  // which may lie in this map
        else
            m_items[i].second = value;
    }
    bool Lookup(const KEY& key, VALUE& value) const
    {
        const VALUE* found = Lookup(key);
        // When the key is absent, the caller's value stays as it was.
        if (found) value = *found;
        return found != nullptr;
    }
    // The value in place, null when the key is absent.
    const VALUE* Lookup(const KEY& key) const
    {
        const size_t i = Find(key);
        return i < m_items.size() ? &m_items[i].second : nullptr;
    }
    bool RemoveKey(const KEY& key)
    {
        const size_t i = Find(key);
        if (i >= m_items.size()) return false;
        m_items.erase(m_items.begin() + std::ptrdiff_t(i));
        // Erasing moves all later pairs down by one, so their places in m_slots are stale and the
        // table is rebuilt. A Position is a place too: one taken for a later pair now means the
        // pair behind it, so do not remove keys during a walk.
        Index();
        return true;
    }

    Position GetStartPosition() const { return At(0); }
    void GetNextAssoc(Position& position, KEY& key, VALUE& value) const
    {
        // A null position wraps round to the largest size_t and is caught by the check below.
        const size_t i = reinterpret_cast<uintptr_t>(position) - 1;
        if (i >= m_items.size()) throw std::invalid_argument("CMap: position");
        key = m_items[i].first;
        value = m_items[i].second;
        position = At(i + 1);
    }

    // The key in a pair is not const, but it must not be changed here: m_slots would still hold
    // the place under the old hash.
    auto begin() { return m_items.begin(); }
    auto end() { return m_items.end(); }
    auto begin() const { return m_items.begin(); }
    auto end() const { return m_items.end(); }

private:
    // Small maps are searched in order, larger ones through m_slots: places in m_items, counted from 1, each
    // in the first free slot from its key's hash on. At least half of the slots stay free.
    static constexpr size_t kLinear = 16;

    Position At(size_t i) const { return i < m_items.size() ? reinterpret_cast<Position>(i + 1) : nullptr; }
    // Gives the index in m_items, or its size when the key is absent; the callers rely on that
    // value.
    size_t Find(const KEY& key) const
    {
        size_t i = 0;
        if (m_slots.empty()) {
            while (i < m_items.size() && !(m_items[i].first == key)) ++i;
            return i;
        }
        // Other keys may occupy the slots from the hash on, so keys are compared until a free slot
        // proves absence. The free half of the table guarantees that the loop ends.
        for (i = Slot(key); m_slots[i]; i = (i + 1) % m_slots.size())
            if (m_items[m_slots[i] - 1].first == key) return m_slots[i] - 1;
        return m_items.size();
    }
    size_t Slot(const KEY& key) const
    {
        // The product's upper half is used because the lower bits of the hash all reach it, which
        // spreads keys that differ by regular steps. Needs a table that is not empty, or the
        // remainder divides by zero.
        return (uint64_t(std::hash<KEY>()(key)) * 0x9E3779B97F4A7C15 >> 32) % m_slots.size();
    }
    template <class V>
    void Append(const KEY& key, V&& value)
    {
        // The key and value may lie in m_items; emplace_back builds the new pair before it moves
        // the old ones. Afterwards both references may dangle, so Enter reads the key from the
        // stored pair.
        m_items.emplace_back(key, std::forward<V>(value));
        // The 17th pair creates a table of 68 slots; it serves up to 34 pairs, and the 35th (70 >
        // 68) rebuilds it with 140.
        if (m_items.size() > kLinear && 2 * m_items.size() > m_slots.size())
            Index();
        else if (!m_slots.empty())
            Enter(m_items.size());
    }
    // The pair must already be stored and its key must not be in the table yet, since duplicates
    // are not looked for.
    void Enter(size_t place)
    {
        size_t i = Slot(m_items[place - 1].first);
        while (m_slots[i]) i = (i + 1) % m_slots.size();
        m_slots[i] = uint32_t(place);
    }
    void Index()
    {
        // Back at 16 pairs or fewer the table is dropped, and Find searches in order again.
        m_slots.assign(m_items.size() > kLinear ? 4 * m_items.size() : 0, 0);
        if (m_slots.empty()) return;
        for (size_t place = 1; place <= m_items.size(); ++place) Enter(place);
    }

    std::vector<value_type> m_items;
    // 0 marks a free slot. The 32-bit places limit the number of pairs a table can address.
    std::vector<uint32_t> m_slots;
};

}  // namespace platform

// The second and fourth argument (how elements are passed) make no difference.
template <class T, class ARG = const T&>
using CArray = platform::Array<T>;
// KEY needs operator== and std::hash even for small maps, because Find is compiled with both ways
// of searching.
template <class KEY, class ARG_KEY, class VALUE, class ARG_VALUE>
using CMap = platform::Map<KEY, VALUE>;
// Place in a map while it is walked; null at the end.
using POSITION = platform::MapPosition;
