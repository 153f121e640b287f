/*
 * Brings the packed folder up to date with the content folder. Sources whose receipts from the
 * last run still hold are skipped; the others are converted in parallel, each by a job of its own.
 * Then files that no source makes any more are removed, and the needed assets are loaded as a
 * test. The new ledger is written at the end. A source with a fault gets tool stamp 0 in it, which
 * makes the next run convert it again.
 */
#include "tools/packer/Packing.h"

#include <thread>

#include "engine/anim/SkeletonData.h"
#include "engine/draw/Sprite.h"
#include "engine/files/Resources.h"
#include "engine/object/Log.h"
#include "engine/scene/Recipe.h"
#include "engine/types/Types.h"
#include "game/core/Encrypt.h"
#include "tools/packer/Converters.h"

namespace Packer {

namespace {

constexpr const char* PackedFolders[] = {"resources", "data", "served"};

/// Changes with anything that content can name, and with the key that tables are encrypted with.
uint64_t StampOfTypes() {
    std::string all = Encrypt::Key::Get();
    const auto out = std::back_inserter(all);
    for (const TypeInfo* type : Types::GetAll()) {
        fmt::format_to(out, "{}:{};", type->GetFullName(), type->GetBase() ? type->GetBase()->GetFullName() : "");
        for (const TypeInfo* implemented : type->GetInterfaces()) all += implemented->GetFullName();
        for (const EnumMember& member : type->GetEnumMembers()) all += member.name;
        for (const FieldInfo& field : type->GetDeclaredFields())
            if (field.IsPublic()) fmt::format_to(out, "{} {};", field.GetType().GetFullName(), field.GetName());
        for (const MethodInfo& method : type->GetDeclaredMethods())
            if (method.IsPublic() && type->IsA(TypeOf<Object>())) all += method.ToString();
    }
    return std::hash<std::string>()(all);
}

// Each worker fetches the next index until none is left, so each index is handled once and long
// tasks do not hold up the others. The threads are declared after the counter they share and are
// therefore joined before it goes. Work must not throw, since an exception that leaves a thread
// ends the program.
void InParallel(size_t count, auto work) {
    std::atomic<size_t> next = 0;
    std::vector<std::jthread> workers;
    // The number of cores may be reported as 0, hence at least one worker.
    while (workers.size() < std::min<size_t>(count, std::max(1u, std::thread::hardware_concurrency())))
        workers.emplace_back([&] {
            for (size_t index; (index = next++) < count;) work(index);
        });
}

/// Gives what went wrong. A damaged asset may load in part, and tell of the rest only in the log.
std::vector<std::string> TryToLoad(const AssetUse& use) {
    std::vector<std::string> reasons;
    const Log::Listener listener(nullptr, [&](const LogLine& line) {
        if (line.level == LogLevel::Error) reasons.push_back(line.text);
    });
    Log::AddListener(listener);
    try {
        Internal::LoadByPath(*Types::Find(use.kind), use.path);
    } catch (const std::exception& error) {
        // The exception counts only when the log gave no reason, so one failure is not told twice.
        if (reasons.empty()) reasons.push_back(error.what());
    }
    Log::RemoveListener(listener);
    return reasons;
}

class Run {
public:
    // The ledger is read from the packed folder, so _packedFolder must stay declared before
    // _earlier.
    Run(const fs::path& contentFolder, const fs::path& packedFolder, uint64_t toolStamp)
        : _contentFolder(contentFolder), _packedFolder(packedFolder), _toolStamp(toolStamp),
          _earlier(ReadLedger(GetLedgerFile())) {}

    // The order matters: assets can be tested only when all outputs are in place and strays are
    // gone, and the ledger is written last because that test may still put blame on sources.
    Outcome Finish() {
        for (const char* folder : PackedFolders) FindSources(folder);
        for (const Converter& converter : GetFolderConverters())
            if (fs::exists(_contentFolder / converter.ending)) AddSource(std::string(converter.ending));
        ConvertStaleSources();
        const std::set<std::string> outputs = GatherOutputs();
        // Outputs that are no longer made count as changed, so that sprites and skeletons which
        // relied on them are loaded again.
        for (const auto& [source, receipt] : _earlier)
            for (const std::string& output : receipt.outputs)
                if (!outputs.contains(output)) _changed.insert(output);
        for (const char* folder : PackedFolders) RemoveStrays(folder, outputs);
        CheckAssets();
        WriteLedger(GetLedgerFile(), _ledger);
        return _outcome;
    }

private:
    fs::path GetLedgerFile() const { return _packedFolder / "ledger.json"; }

    uint64_t GetToolStamp(const std::string& source) const {
        // Doubling and adding one makes the stamp odd, even on overflow, so it cannot be the 0
        // that marks a fault. The stamp of the types is added only for converters that read them;
        // a changed type leaves all other sources alone.
        return (_toolStamp + (FindConverter(source).readsTypes ? _typesStamp : 0)) * 2 + 1;
    }

    void FindSources(const std::string& folder) {
        // A content folder that does not exist is treated as empty instead of throwing.
        std::error_code missing;
        for (const fs::directory_entry& entry : fs::directory_iterator(_contentFolder / folder, missing)) {
            const std::string name = entry.path().filename();
            const std::string source = folder + "/" + name;
            if (name.starts_with('.') || name.ends_with('~')) continue; // what editors leave about
            // A folder whose name fits a converter is one source as a whole; others are searched.
            // A file is added either way.
            if (entry.is_directory() && FindConverter(source).ending.empty()) FindSources(source);
            else AddSource(source);
        }
    }

    void AddSource(const std::string& source) {
        // The old receipt is kept whole, so its outputs are not taken for strays and its assets
        // are still checked.
        if (IsUpToDate(source)) _ledger[source] = _earlier[source];
        else _outcome.packed.push_back(source);
    }

    // A receipt with a fault has stamp 0 and never matches. An input that was missing was recorded
    // with 0, so it counts as unchanged for as long as it is missing. Of outputs only the presence
    // is tested, not the content.
    bool IsUpToDate(const std::string& source) const {
        const auto found = _earlier.find(source);
        if (found == _earlier.end() || found->second.toolStamp != GetToolStamp(source)) return false;
        const auto isUnchanged = [](const auto& input) { return StampOf(input.first) == input.second; };
        const auto isThere = [&](const std::string& output) { return fs::exists(_packedFolder / output); };
        return std::ranges::all_of(found->second.inputs, isUnchanged) &&
               std::ranges::all_of(found->second.outputs, isThere);
    }

    void ConvertStaleSources() {
        std::vector<std::string>& sources = _outcome.packed;
        // Folders are listed in no fixed order; sorting gives faults and results the same order in
        // every run.
        std::ranges::sort(sources);
        // All jobs are made before the threads start, so the vector does not move while they run,
        // and each thread touches only the job of its index.
        std::vector<Job> jobs;
        for (const std::string& source : sources)
            jobs.emplace_back(_contentFolder, _packedFolder, source, FindConverter(source).ending);

        InParallel(jobs.size(), [&](size_t index) {
            try {
                FindConverter(sources[index]).convert(jobs[index]);
            } catch (const std::exception& error) {
                // What the job had read and written before the error stays in its receipt.
                jobs[index].Report("", error.what());
            }
        });

        // The threads have ended here, so the ledger and the outcome need no lock.
        for (size_t index = 0; index < jobs.size(); ++index) {
            _ledger[sources[index]] = jobs[index].GetReceipt();
            // Set before the faults are gone through, because Blame puts it back to 0.
            _ledger[sources[index]].toolStamp = GetToolStamp(sources[index]);
            for (const std::string& fault : jobs[index].GetFaults()) Blame(sources[index], fault);
            for (const std::string& output : jobs[index].GetReceipt().outputs) _changed.insert(output);
        }
    }

    std::set<std::string> GatherOutputs() {
        std::map<std::string, std::string> makers;
        std::set<std::string> outputs;
        for (const auto& [source, receipt] : _ledger)
            for (const std::string& output : receipt.outputs) {
                outputs.insert(output);
                // The ledger is ordered by source. If "resources/A.png" and "resources/A.svg" both
                // made "resources/A.png", the first would be remembered as its maker and the
                // second would meet it here.
                const std::string& first = makers.try_emplace(output, source).first->second;
                if (first == source) continue;
                const std::string reason = fmt::format("{} is made from {} too", output, first);
                // Both get the same text, so it is told once, yet both are converted again next
                // time.
                for (const std::string& maker : {first, source})
                    Blame(maker, FaultLine(_contentFolder / source, "", reason));
            }
        return outputs;
    }

    void RemoveStrays(const std::string& folder, const std::set<std::string>& outputs) {
        // Made if missing, since listing a missing folder would throw.
        fs::create_directories(_packedFolder / folder);
        for (const fs::directory_entry& entry : fs::directory_iterator(_packedFolder / folder)) {
            const std::string output = folder + "/" + entry.path().filename().string();
            // What lies inside goes first, so a folder left empty by that can be removed in the
            // same pass.
            if (entry.is_directory()) RemoveStrays(output, outputs);
            if (entry.is_directory() ? !fs::is_empty(entry) : outputs.contains(output)) continue;
            fs::remove(entry);
        }
    }

    /// Only pictures take long to load. So a sprite is as before if its file is, and a skeleton if all pictures are.
    bool IsAsBefore(const AssetUse& use) const {
        const bool isSkeleton = use.kind == TypeOf<SkeletonData>().GetFullName();
        if (!isSkeleton && use.kind != TypeOf<Sprite>().GetFullName()) return false;
        // "UI/Atlas#Icon" gives "resources/UI/Atlas.", which fits "Atlas.png" with any ending; the
        // dot keeps out "Atlas2.png".
        const std::string file = fmt::format("resources/{}.", use.path.substr(0, use.path.find('#')));
        return std::ranges::none_of(_changed, [&](const std::string& output) {
            return output.starts_with(file) || (isSkeleton && output.ends_with(".png"));
        });
    }

    /// What loaded for all its users in the last run, and is as before, is taken on trust.
    void CheckAssets() {
        // An asset may be in both sets. A source with a fault may owe it to this asset, so one
        // such user is enough to load it again.
        std::set<std::pair<std::string, std::string>> loaded, doubtful;
        for (const auto& [source, receipt] : _earlier)
            for (const AssetUse& use : receipt.assets)
                (receipt.toolStamp != 0 ? loaded : doubtful).emplace(use.kind, use.path);

        Resources::SetFolder(_packedFolder / "resources");
        for (const auto& [source, receipt] : _ledger)
            for (const AssetUse& use : receipt.assets) {
                const std::pair asset(use.kind, use.path);
                if (loaded.contains(asset) && !doubtful.contains(asset) && IsAsBefore(use)) continue;
                // Blame changes only the entry of a source that is already in the ledger, so the
                // loop over it stays valid.
                for (const std::string& reason : TryToLoad(use))
                    Blame(source, FaultLine(_contentFolder / source, use.place, reason));
            }
    }

    /// A fault in a file that many sources read is told once.
    void Blame(const std::string& source, const std::string& fault) {
        // Done even when the fault was already told, so that each source concerned is converted
        // again.
        _ledger[source].toolStamp = 0;
        if (_told.insert(fault).second) _outcome.faults.push_back(fault);
    }

    fs::path _contentFolder;
    fs::path _packedFolder;
    uint64_t _toolStamp;
    uint64_t _typesStamp = StampOfTypes();
    Ledger _earlier;
    Ledger _ledger;
    std::set<std::string> _changed; // outputs that were made in this run, or are no longer made
    std::set<std::string> _told;
    Outcome _outcome;
};

} // namespace

Outcome Pack(const fs::path& contentFolder, const fs::path& packedFolder, uint64_t toolStamp) {
    return Run(contentFolder, packedFolder, toolStamp).Finish();
}

} // namespace Packer
