/*
 * Reads sheets of cells from text and finds their files in folders. Read skips blank lines, takes
 * the first line it accepts as the header and measures later ones against it. A faulty line goes
 * to the callback, which ComplaintsOf ties to a job, and reading goes on.
 */
#include "tools/packer/Sheet.h"

#include "engine/text/Strings.h"

namespace Packer {

namespace {

std::string Unquote(const std::string& cell) {
    if (!cell.starts_with('"')) return cell;
    const String plain = Strings::Replace(cell.substr(1, cell.size() - 2), "\"\"", "\"");
    // Quoting the result again must give back the cell: "a"b" yields a"b, which would be written
    // "a""b", so it is refused.
    if (fmt::format("\"{}\"", Strings::Replace(plain, "\"", "\"\"")) == cell) return plain;
    throw FormatError(cell + " begins with a quotation mark, so it must end with one and double those between");
}

} // namespace

Sheet Sheet::Read(std::string_view text, std::string_view separator, const Complaint& complain) {
    Sheet sheet;
    int number = 0;
    for (const String& written : Strings::Split(Strings::Replace(DecodeText(text), "\r", ""), "\n")) {
        // Counted before blank lines are skipped, so that places match the lines of the text.
        ++number;
        if (Strings::Replace(written, separator, "").IsEmpty()) continue;
        const List<String> cells = Strings::Split(written, separator);
        Line line{fmt::format("line {}", number), Cells(cells.begin(), cells.end())};
        const size_t width = sheet.header.cells.size();
        try {
            if (width != 0 && line.cells.size() != width)
                throw FormatError(fmt::format("{} cells under {} columns", line.cells.size(), width));
            std::ranges::transform(line.cells, line.cells.begin(), Unquote);
            if (width == 0) sheet.header = std::move(line);
            else sheet.lines.push_back(std::move(line));
        } catch (const FormatError& error) {
            complain(line.place, error.what());
        }
    }
    return sheet;
}

Sheet::Complaint ComplaintsOf(Job& job, const fs::path& file) {
    // The file is copied, but the job is held by reference and must outlive the callback.
    return [&job, file](std::string_view place, std::string_view reason) { job.ReportIn(file, place, reason); };
}

std::vector<fs::path> FindSheets(Job& job, const fs::path& folder, std::string_view ending) {
    job.DependOn(folder);
    std::vector<fs::path> files;
    // With an error code, a missing folder gives no files instead of an exception.
    std::error_code missing;
    for (const fs::path& file : fs::directory_iterator(folder, missing))
        if (file.extension() == ending && !file.filename().string().starts_with('.')) files.push_back(file);
    std::ranges::sort(files);
    return files;
}

} // namespace Packer
