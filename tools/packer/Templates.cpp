/*
 * Expands a source text into a tree of nodes and binds that tree to a JSON array, which is written
 * as a template or a scene.
 */
#include "tools/packer/Templates.h"

#include <boost/json/serialize.hpp>

#include "tools/packer/Binder.h"

namespace Packer {

namespace {

json::array PackTree(Job& job, const std::string& rootName, std::string_view text) {
    Node root(rootName, nullptr);
    Expander expander(job);
    Binder binder(job, expander);
    if (!job.GetFaults().empty()) return {}; // what follows from a damaged shared file would bury its one line
    expander.ApplyFile(root, text);
    return binder.Bind(root);
}

} // namespace

json::array PackTemplate(Job& job, std::string_view text) {
    // The filename drops any folders: a stem of "ui/shop" names the root "shop".
    return PackTree(job, fs::path(job.GetStem()).filename(), text);
}

void ConvertTemplate(Job& job) {
    job.Write(".template.json", json::serialize(PackTemplate(job, job.Read(job.GetSource()))));
}

void ConvertScene(Job& job) {
    job.Write(".scene.json", json::serialize(PackTree(job, "", job.Read(job.GetSource()))));
}

} // namespace Packer
