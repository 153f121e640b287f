/*
 * Reads and writes zip archives with libzip, in memory or from a file. An `Archive` wraps the
 * library's handle; `Zip` goes through its entries in one call, while `ZipFile` keeps it open for
 * reading by name. Unpacked bytes are counted against a limit as they come, and damage ends in a
 * `FormatError`. When writing, entries are first added, then `Commit` produces the archive, and
 * only then can its bytes be fetched.
 */
#include "engine/files/Zip.h"

#include <zip.h>

#include "engine/files/DraftFile.h"
#include "engine/files/Files.h"
#include "engine/object/Log.h"

namespace {

using Source = std::unique_ptr<zip_source_t, decltype(&zip_source_free)>;

constexpr size_t PieceSize = 64 * 1024;

/// The bytes must stay in place for as long as the source lives.
Source SourceOf(const Bytes& bytes) {
    // `false` tells the library not to free the bytes, which belong to the caller.
    return {zip_source_buffer_create(bytes.View().data(), bytes.View().size(), false, nullptr), zip_source_free};
}

} // namespace

class Internal::Archive {
public:
    Archive(const Source& source, int mode, const String& name) : _name(name) {
        zip_error_t error;
        zip_error_init(&error);
        _zip.reset(zip_open_from_source(source.get(), mode, &error));
        // The text is taken before `zip_error_fini`, which may free it.
        const String reason = zip_error_strerror(&error);
        zip_error_fini(&error);
        if (!_zip) Fail(reason);
        // Without this, the caller's `Source` and the archive would both free the same link. It
        // comes after the check because a failed opening takes nothing over.
        zip_source_keep(source.get()); // the archive has taken over one link
    }

    int Count() const { return static_cast<int>(zip_get_num_entries(_zip.get(), 0)); }
    String NameOf(int index) const { return zip_get_name(_zip.get(), index, 0); }
    // Some archives separate their folders with "\", so either sign at the end marks one.
    bool IsFolder(int index) const { return NameOf(index).Str().ends_with('/') || NameOf(index).Str().ends_with('\\'); }

    Bytes Read(int index, int64_t& room) const {
        std::string content;
        ReadInPieces(index, room, [&](std::string_view piece) { content += piece; });
        return ToBytes(content);
    }

    /// Reads on to the very end, where the checksum is compared; the length that the entry claims is not relied on.
    /// What is read is taken off `room`.
    void ReadInPieces(int index, int64_t& room, auto take) const {
        const std::unique_ptr<zip_file_t, decltype(&zip_fclose)> file(zip_fopen_index(_zip.get(), index, 0),
                                                                      zip_fclose);
        if (!file) Fail(NameOf(index) + ": " + zip_strerror(_zip.get()));
        std::array<char, PieceSize> piece;
        // The count is 0 at the end and negative on failure, so both leave or break the loop in
        // their own way.
        while (const zip_int64_t count = zip_fread(file.get(), piece.data(), piece.size())) {
            if (count < 0) Fail(NameOf(index) + ": " + zip_file_strerror(file.get()));
            // Counted before the piece is handed on, so nothing beyond the limit reaches `take`.
            // With room for 100000, a first piece of 65536 leaves 34464, and a second full one
            // throws.
            if ((room -= count) < 0) Fail(NameOf(index) + " unpacks to more than it may");
            take(std::string_view(piece.data(), count));
        }
    }

    // The library reads the bytes only in `Commit`, so the entry must live until then.
    void Add(const ZipEntry& entry) {
        const Source source = SourceOf(entry.bytes);
        const zip_int64_t index = zip_file_add(_zip.get(), entry.name.Str().c_str(), source.get(), ZIP_FL_ENC_UTF_8);
        // A name that the archive already has is refused here too, as no flag allows overwriting.
        if (index < 0) throw ArgumentError(entry.name + " cannot be added: " + zip_strerror(_zip.get()));
        zip_source_keep(source.get());

        // The day is in the lowest five bits, the month in the next four, and the years since 1980
        // above: 1 << 5 | 1 is month 1, day 1, year 0. With a fixed date, the archive does not
        // depend on when it is written.
        constexpr zip_uint16_t FirstOfJanuary1980 = 1 << 5 | 1;
        zip_file_set_dostime(_zip.get(), index, 0, FirstOfJanuary1980, 0);
    }

    void Commit() {
        if (zip_close(_zip.get()) != 0) throw Error(_name + " cannot be written: " + zip_strerror(_zip.get()));
        // A successful `zip_close` has freed the handle, so the pointer must let go of it. After a
        // failure the handle still exists, and the destructor discards it.
        std::ignore = _zip.release();
    }

private:
    [[noreturn]] void Fail(const String& reason) const { throw FormatError(_name + " is damaged: " + reason); }

    String _name;
    std::unique_ptr<zip_t, decltype(&zip_discard)> _zip{nullptr, zip_discard};
};

using Internal::Archive;

namespace {

/// To the library, nothing at all is an archive without entries.
void RefuseEmpty(int64_t length, const String& name) {
    if (length == 0) throw FormatError(name + " is damaged: it is empty");
}

Archive OpenFile(const String& file) {
    RefuseEmpty(Files::GetLength(file), file);
    // From the first byte, with -1 for all the rest. The archive keeps its own link when this
    // `source` goes.
    const Source source(zip_source_file_create(Files::ToNative(file).c_str(), 0, -1, nullptr), zip_source_free);
    return {source, ZIP_RDONLY, file};
}

Bytes ContentOf(const Source& source) {
    zip_stat_t facts;
    if (zip_source_stat(source.get(), &facts) == 0 && zip_source_open(source.get()) == 0) {
        // After `Commit` the source holds the finished archive, and its size is known before it is
        // read in one go.
        const Bytes bytes = Bytes::Filled(static_cast<int>(facts.size));
        if (zip_source_read(source.get(), bytes.View().data(), bytes.Count()) == bytes.Count()) return bytes;
    }
    throw Error("the archive cannot be written");
}

} // namespace

List<ZipEntry> Zip::Read(const Bytes& bytes) {
    RefuseEmpty(bytes.Count(), "the archive");
    const Archive archive(SourceOf(bytes), ZIP_RDONLY, "the archive");
    List<ZipEntry> entries;
    // One limit for all entries together: each `Read` takes its bytes off it.
    int64_t room = MostInMemory;
    for (int index = 0; index < archive.Count(); ++index)
        if (!archive.IsFolder(index)) entries.Add({archive.NameOf(index), archive.Read(index, room)});
    return entries;
}

// `mostBytes` is a copy that counts down over the whole archive. An entry that leads out is
// skipped and makes the result false, while damage or too many bytes throw. Files finished before
// that stay in the folder.
bool Zip::Unpack(const String& archiveFile, const String& folder, int64_t mostBytes) {
    const Archive archive = OpenFile(archiveFile);
    bool complete = true;
    for (int index = 0; index < archive.Count(); ++index) {
        const String path = Files::JoinInside(folder, archive.NameOf(index));
        if (path.IsNone()) {
            Log::Error("{}: {} leads out of the folder", archiveFile, archive.NameOf(index));
            complete = false;
        } else if (archive.IsFolder(index)) {
            Files::MakeFolder(path);
        } else {
            // The file gets its name only after its entry was read to the end and its checksum
            // compared; if reading throws, the draft is deleted.
            DraftFile draft(path);
            archive.ReadInPieces(index, mostBytes, [&](std::string_view piece) { draft.Write(piece); });
            draft.Commit();
        }
    }
    return complete;
}

Bytes Zip::Write(const List<ZipEntry>& entries) {
    if (entries.IsEmpty()) throw ArgumentError("an archive needs an entry");
    // An empty source that the library writes the archive into. This link keeps it alive after
    // `Commit`, when the archive has given up its own.
    const Source memory = SourceOf(nullptr);
    Archive archive(memory, ZIP_TRUNCATE, "the archive");
    for (const ZipEntry& entry : entries) archive.Add(entry);
    archive.Commit();
    return ContentOf(memory);
}

ZipFile::ZipFile(const String& archiveFile) : _archive(std::make_shared<Archive>(OpenFile(archiveFile))) {}

List<String> ZipFile::GetNames() const {
    List<String> names;
    for (int index = 0; index < _archive->Count(); ++index)
        if (!_archive->IsFolder(index)) names.Add(_archive->NameOf(index));
    return names;
}

Bytes ZipFile::Read(const String& name) const {
    // The limit starts afresh for each call. If two entries have the same name, the first is read.
    int64_t room = Zip::MostInMemory;
    for (int index = 0; index < _archive->Count(); ++index)
        if (_archive->NameOf(index) == name) return _archive->Read(index, room);
    throw FormatError("the archive holds no " + name);
}
