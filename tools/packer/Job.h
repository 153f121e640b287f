#pragma once

#include <filesystem>
#include <map>
#include <set>

#include "engine/object/Any.h"

namespace Packer {

namespace fs = std::filesystem;

/// Changes whenever the file does, or anything in the folder. 0 for what is not there.
uint64_t StampOf(const fs::path& path);

struct AssetUse {
    std::string kind;
    std::string path;
    std::string place;
};

/// What the packing of one source came to; the next run tells from it whether that still holds.
struct Receipt {
    uint64_t toolStamp = 0;                 // 0 after a fault
    std::map<std::string, uint64_t> inputs; // with their stamps
    std::set<std::string> outputs;          // from the packed folder
    std::vector<AssetUse> assets;
};

/// What stands for each `{name}` in a text.
using Values = std::map<std::string, std::string, std::less<>>;

/// The packing of one source. A converter reads and writes only through its job; jobs run side by side.
class Job {
public:
    /// `source` is given from the content folder, "resources/UI/Panel.svg", and `ending` is the converter's.
    Job(fs::path contentFolder, fs::path packedFolder, std::string source, std::string_view ending);

    /// A part of this job: packs `source` as if it stood at `stem`, with the values filled into all that it reads.
    Job Derive(std::string source, std::string stem, Values values) const;
    bool IsDerived() const { return !_values.empty(); }

    /// Takes over what a derived job has read, written, needed and reported.
    void Include(const Job& derived);

    const fs::path& GetContentFolder() const { return _contentFolder; }
    fs::path GetSource() const { return _contentFolder / _source; }

    /// The source from the content folder, without its ending: "resources/UI/Panel".
    const std::string& GetStem() const { return _stem; }

    /// The source is packed again when this file or folder changes, comes or goes.
    void DependOn(const fs::path& path);

    /// Depends on the file too. Throws when it cannot be read.
    std::string Read(const fs::path& file);

    /// Writes the file that has the source's path and this ending, unless it is already the same.
    void Write(std::string_view ending, std::string_view content);

    /// The same for a file of any name, given from the resource folder.
    void WriteResource(const std::string& file, std::string_view content);

    /// The asset must load once everything is packed.
    void Need(const TypeInfo& kind, const std::string& path, const std::string& place);

    /// A fault in the source, or in another file. An error that leaves the converter is reported too.
    void Report(std::string_view place, std::string_view reason) { ReportIn(GetSource(), place, reason); }
    void ReportIn(const fs::path& file, std::string_view place, std::string_view reason);

    const Receipt& GetReceipt() const { return _receipt; }
    const std::vector<std::string>& GetFaults() const { return _faults; }

private:
    void WriteOutput(const std::string& output, std::string_view content);

    fs::path _contentFolder;
    fs::path _packedFolder;
    std::string _source;
    std::string _stem;
    Values _values;
    Receipt _receipt;
    std::vector<std::string> _faults;
};

/// "file: place: reason", with the file as seen from the working folder if it lies below that.
std::string FaultLine(const fs::path& file, std::string_view place, std::string_view reason);

/// Makes the folders on the way too. A file that already has this content is left alone.
void WriteIfChanged(const fs::path& file, std::string_view content);

} // namespace Packer
