/*
 * Packs the source in memory with the packer's own code, as if it were a file of the demo's
 * content, then builds a template from the resulting objects. Faults are logged and do not stop
 * it.
 */
#include "tests/support/Templates.h"

#include "engine/scene/Blueprint.h"
#include "tools/packer/Templates.h"

Template TemplateFrom(std::string_view source) {
    Packer::Job job(SOURCE_FOLDER "/demo/content", {}, "resources/Test.template.json", ".template.json");
    const boost::json::array objects = Packer::PackTemplate(job, source);
    for (const std::string& fault : job.GetFaults()) Log::Error("{}", fault);
    return Template(New<Internal::Blueprint>(objects, "Test.template.json"));
}
