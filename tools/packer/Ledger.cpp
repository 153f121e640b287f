/*
 * Stores the receipts of a run as JSON and reads them back. Assets and receipts are written as
 * plain arrays without field names, so each pair of functions must agree on the order of the
 * elements.
 */
#include "tools/packer/Ledger.h"

#include <boost/json.hpp>

#include "engine/files/Resources.h"

namespace json = boost::json;

namespace Packer {

// The JSON library finds these by their name.

static void tag_invoke(json::value_from_tag, json::value& value, const AssetUse& use) {
    value = {use.kind, use.path, use.place};
}

static AssetUse tag_invoke(json::value_to_tag<AssetUse>, const json::value& value) {
    // The three strings initialize kind, path and place in the order of their declaration.
    return std::make_from_tuple<AssetUse>(json::value_to<std::array<std::string, 3>>(value));
}

static void tag_invoke(json::value_from_tag, json::value& value, const Receipt& receipt) {
    value = json::value_from(std::tuple(receipt.toolStamp, receipt.inputs, receipt.outputs, receipt.assets));
}

static Receipt tag_invoke(json::value_to_tag<Receipt>, const json::value& value) {
    // Positions follow the tuple written above. A missing element or a wrong type throws, and
    // ReadLedger then starts with an empty ledger.
    return {json::value_to<uint64_t>(value.at(0)), json::value_to<decltype(Receipt::inputs)>(value.at(1)),
            json::value_to<decltype(Receipt::outputs)>(value.at(2)),
            json::value_to<decltype(Receipt::assets)>(value.at(3))};
}

Ledger ReadLedger(const fs::path& file) {
    try {
        return json::value_to<Ledger>(json::parse(ReadWholeFile(file)));
    } catch (const std::exception&) {
        return {};
    }
}

void WriteLedger(const fs::path& file, const Ledger& ledger) {
    WriteIfChanged(file, json::serialize(json::value_from(ledger)));
}

} // namespace Packer
