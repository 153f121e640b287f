#pragma once

#include <functional>

#include "tools/packer/Job.h"

namespace Packer {

/// A text of lines and cells, whose first line names the columns. Lines of empty cells do not count. A cell may stand
/// between quotation marks, with those in it doubled, as spreadsheet programs write it; it still holds no separator.
struct Sheet {
    using Cells = std::vector<std::string>;
    using Complaint = std::function<void(std::string_view place, std::string_view reason)>;

    struct Line {
        std::string place; // "line 12"
        Cells cells;
    };

    /// A line that has not as many cells as the first, or a cell only half quoted, is complained of and left out.
    static Sheet Read(std::string_view text, std::string_view separator, const Complaint& complain);

    Line header;
    std::vector<Line> lines;
};

/// Reports to the job, as faults of this file.
Sheet::Complaint ComplaintsOf(Job& job, const fs::path& file);

/// The files with this ending that stand right in a folder, sorted; the job depends on the folder.
std::vector<fs::path> FindSheets(Job& job, const fs::path& folder, std::string_view ending);

} // namespace Packer
