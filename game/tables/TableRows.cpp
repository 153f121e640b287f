/*
 * Finds rows by a column's value through an index built on that column's first search. An index
 * maps each value to its first position, and `next` leads from there to the later rows with the
 * same value.
 */
#include "game/tables/TableRows.h"

namespace Internal {

TableRows::Chain TableRows::Search(ptrdiff_t offset, int value) {
    return SearchIn(_numberIndexes[offset], offset, value);
}

TableRows::Chain TableRows::Search(ptrdiff_t offset, const String& value) {
    return SearchIn(_textIndexes[offset], offset, value);
}

template <class Cell>
TableRows::Chain TableRows::SearchIn(Index<Cell>& index, ptrdiff_t offset, const Cell& value) const {
    if (index.next.empty()) {
        index.first.reserve(_rows.size());
        index.next.resize(_rows.size());
        // Going backwards leaves the chains in file order: equal values at 1 and 4 give first 1,
        // next[1] 4 and next[4] End.
        for (int position = int(_rows.size()) - 1; position >= 0; --position) {
            const auto* row = reinterpret_cast<const std::byte*>(_rows[position].Get());
            int& first =
                index.first.try_emplace(*reinterpret_cast<const Cell*>(row + offset), Chain::End).first->second;
            index.next[position] = std::exchange(first, position);
        }
    }
    const auto found = index.first.find(value);
    return {found != index.first.end() ? found->second : Chain::End, index.next};
}

} // namespace Internal
