#pragma once

#include "tools/packer/Reading.h"

namespace Packer {

/// The list of objects that a template's source text comes to. What is reported to the job is left out.
json::array PackTemplate(Job& job, std::string_view text);

void ConvertTemplate(Job& job);
void ConvertScene(Job& job);

} // namespace Packer
