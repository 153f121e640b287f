/*
 * Makes a set of output files from one figure drawing, following the recipes of the kits it names.
 * The figure's data- attributes are collected as named values, each kit is read with them, and
 * each of its entries becomes a derived job for the converter that fits the entry's name. Where a
 * value is given more than once, the entry wins over the figure, and the figure over the kit's
 * defaults.
 */
#include "tools/packer/Figures.h"

#include <boost/json/serialize.hpp>
#include <sstream>

#include "tools/packer/Converters.h"
#include "tools/packer/Drawing.h"
#include "tools/packer/Reading.h"

namespace Packer {

namespace {

const fs::path KitFolder = "kits";

/// `data-name` is {name} on the root, and {id.name} on an element with an id.
void AddAttributes(Values& values, pugi::xml_node element, const std::string& prefix) {
    constexpr std::string_view Mark = "data-";
    for (const pugi::xml_attribute attribute : element.attributes())
        if (const std::string name = attribute.name(); name.starts_with(Mark))
            values[prefix + name.substr(Mark.size())] = attribute.value();
}

Values ReadValues(Job& job) {
    pugi::xml_document figure;
    ReadDocument(job, job.GetSource(), figure);
    // Entered before the attributes, so a data-key on the root replaces the name taken from the
    // file.
    Values values = {{"key", fs::path(job.GetStem()).filename()},
                     {"figure", job.GetSource().lexically_relative(job.GetContentFolder() / KitFolder)}};
    AddAttributes(values, figure.document_element(), "");
    // Selects elements below the root, whose own attributes are already in without a prefix. A
    // part with id "arm" and data-x="3" gives "arm.x" the value "3".
    for (const pugi::xpath_node& part : figure.select_nodes("/*//*[@id]"))
        AddAttributes(values, part.node(), fmt::format("{}.", part.node().attribute("id").value()));
    return values;
}

// Values are texts: a JSON text goes in without its quotes, and anything else as its JSON form, so
// 2 becomes "2".
Values ValuesOf(const json::value& members) {
    Values values;
    for (const auto& [name, value] : ObjectOf(members))
        values[name] = value.is_string() ? ValueAs<String>(value).Str() : json::serialize(value);
    return values;
}

json::object ReadKit(Job& job, const std::string& name, const Values& values) {
    Job reading = job.Derive(KitFolder / (name + ".kit.json"), "", values);
    const json::object kit = ParseSource(reading, reading.GetSource(), reading.Read(reading.GetSource()));
    job.Include(reading);
    return kit;
}

void MakeFile(Job& job, std::string_view name, const json::value& entry, const Values& common) {
    Values values = ValuesOf(entry);
    if (!values.contains("from")) throw FormatError("the kit does not say what it is made \"from\"");
    // Keeps what is already there, which is how the entry's own values take precedence.
    values.insert(common.begin(), common.end());
    const Converter& converter = FindConverter(name);
    name.remove_suffix(converter.ending.size());
    // The name is relative to the figure's own output folder, and ".." may leave it: for a figure
    // "resources/units/Knight", the entry "../icons/Knight.svg" gives "resources/icons/Knight".
    const fs::path stem = fs::path(job.GetStem()).parent_path() / name;
    Job making = job.Derive(KitFolder / values.at("from"), stem.lexically_normal(), values);
    converter.convert(making);
    job.Include(making);
}

void MakeKit(Job& job, const std::string& kitName, Values values) {
    json::object kit = ReadKit(job, kitName, values);
    // Adds just the names that are still missing. `values` is this kit's own copy, so its defaults
    // do not reach the next kit.
    if (kit.contains("defaults")) values.merge(ValuesOf(kit["defaults"]));
    kit.erase("defaults");

    for (const auto& [name, entry] : kit) {
        try {
            MakeFile(job, name, entry, values);
        } catch (const Error& error) {
            job.Report(name, error.what());
        }
    }
}

} // namespace

void ConvertFigure(Job& job) {
    const Values values = ReadValues(job);
    if (!values.contains("kit")) throw FormatError("the figure names no data-kit");
    std::istringstream kits(values.at("kit"));
    // Kits are separated by white space and run in the order written: data-kit="body icons" makes
    // the files of "body" first, then those of "icons".
    for (std::string kit; kits >> kit;) MakeKit(job, kit, values);
}

} // namespace Packer
