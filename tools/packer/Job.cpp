/*
 * Keeps the books of packing one source. All reading and writing goes through the job, which notes
 * inputs with their stamps, outputs, needed assets and faults; the receipt later shows whether the
 * source must be packed again. A derived job keeps its own receipt, which counts for the parent
 * only once it is included.
 */
#include "tools/packer/Job.h"

#include <sys/stat.h>

#include <fstream>

#include "engine/files/Resources.h"

namespace Packer {

namespace {

/// Braces around anything but a name, as JSON and style sheets have them, stay.
std::string FillIn(std::string_view text, const Values& values) {
    std::string filled;
    // With size = 12, "{a: {size}}" becomes "{a: 12}". The first brace is followed by "a:", which
    // is no name, so only the brace is copied and the search goes on right behind it, where it
    // finds {size}.
    for (size_t open; (open = text.find('{')) != text.npos;) {
        const size_t close = text.find_first_not_of("abcdefghijklmnopqrstuvwxyz0123456789_-.", open + 1);
        const bool isName = close != text.npos && close > open + 1 && text[close] == '}';
        filled += text.substr(0, isName ? open : open + 1);
        if (isName) {
            const std::string_view name = text.substr(open + 1, close - open - 1);
            const auto value = values.find(name);
            if (value == values.end()) throw FormatError(fmt::format("there is no value for {{{}}}", name));
            // Values are not searched again, so braces inside them stay as they are.
            filled += value->second;
        }
        text.remove_prefix((isName ? close : open) + 1);
    }
    return filled.append(text);
}

} // namespace

// Made from path, size and time of change, without reading the content. A folder adds up the
// stamps of its entries, so the order in which the system lists them does not matter, and starts
// from 1 so that an empty folder differs from a missing one.
uint64_t StampOf(const fs::path& path) {
    struct stat facts;
    if (stat(path.c_str(), &facts) != 0) return 0;
    if (!S_ISDIR(facts.st_mode))
        return std::hash<std::string>()(
            fmt::format("{} {} {}.{}", path.native(), facts.st_size, facts.st_mtim.tv_sec, facts.st_mtim.tv_nsec));

    uint64_t sum = 1;
    for (const fs::directory_entry& entry : fs::directory_iterator(path)) sum += StampOf(entry);
    return sum;
}

// Only the length of the ending is used, so the source must really end with it. The stem is cut
// from the member _source, which must therefore stay declared before it.
Job::Job(fs::path contentFolder, fs::path packedFolder, std::string source, std::string_view ending)
    : _contentFolder(std::move(contentFolder)), _packedFolder(std::move(packedFolder)), _source(std::move(source)),
      _stem(_source.substr(0, _source.size() - ending.size())) {
    DependOn(GetSource());
}

// The empty ending is only a stopgap, as the stem is replaced at once. The new job already depends
// on its own source.
Job Job::Derive(std::string source, std::string stem, Values values) const {
    Job derived(_contentFolder, _packedFolder, std::move(source), "");
    derived._stem = std::move(stem);
    derived._values = std::move(values);
    return derived;
}

void Job::Include(const Job& derived) {
    const Receipt& receipt = derived._receipt;
    // An input that is already known keeps its stamp.
    _receipt.inputs.insert(receipt.inputs.begin(), receipt.inputs.end());
    _receipt.outputs.insert(receipt.outputs.begin(), receipt.outputs.end());
    _receipt.assets.insert(_receipt.assets.end(), receipt.assets.begin(), receipt.assets.end());
    _faults.insert(_faults.end(), derived._faults.begin(), derived._faults.end());
}

void Job::DependOn(const fs::path& path) {
    // The normal form makes one entry of "a/../b" and "b". The first stamp stays, so a file that
    // changes during the run differs from its receipt in the next one.
    _receipt.inputs.try_emplace(path.lexically_normal(), StampOf(path.lexically_normal()));
}

std::string Job::Read(const fs::path& file) {
    // Noted before reading: a missing file is then recorded with stamp 0 even though reading
    // throws, and its arrival makes the source stale.
    DependOn(file);
    return _values.empty() ? ReadWholeFile(file) : FillIn(ReadWholeFile(file), _values);
}

void Job::Write(std::string_view ending, std::string_view content) {
    WriteOutput(_stem + std::string(ending), content);
}

void Job::WriteResource(const std::string& file, std::string_view content) {
    WriteOutput("resources/" + file, content);
}

void Job::WriteOutput(const std::string& output, std::string_view content) {
    WriteIfChanged(_packedFolder / output, content);
    // Also noted when the file was already the same, since the receipt lists what belongs to the
    // source, not what changed.
    _receipt.outputs.insert(output);
}

void Job::Need(const TypeInfo& kind, const std::string& path, const std::string& place) {
    const std::string kindName = kind.GetFullName();
    const auto isSame = [&](const AssetUse& use) { return use.kind == kindName && use.path == path; };
    if (std::ranges::none_of(_receipt.assets, isSame)) _receipt.assets.push_back({kindName, path, place});
}

void Job::ReportIn(const fs::path& file, std::string_view place, std::string_view reason) {
    _faults.push_back(FaultLine(file, place, reason));
}

std::string FaultLine(const fs::path& file, std::string_view place, std::string_view reason) {
    // From "/work", "/work/content/a.svg" is shown as "content/a.svg"; a path that would begin
    // with ".." is shown as it was given.
    const std::string near = file.lexically_normal().lexically_proximate(fs::current_path());
    return fmt::format("{}: {}{}{}", near.starts_with("..") ? file.string() : near, place, place.empty() ? "" : ": ",
                       reason);
}

void WriteIfChanged(const fs::path& file, std::string_view content) {
    // The size is compared first, which spares reading most files that differ.
    if (fs::is_regular_file(file) && fs::file_size(file) == content.size() && ReadWholeFile(file) == content) return;
    fs::create_directories(file.parent_path());
    // Without the flush, an error in writing the buffered rest would come after the test and go
    // unnoticed.
    if (!(std::ofstream(file, std::ios::binary) << content << std::flush))
        throw Error(fmt::format("{} cannot be written", file.string()));
}

} // namespace Packer
