/*
 * Remembers the user's folder and the read-only one for the whole process. Both become full paths
 * when they are set, so a later change of the working folder does not move them.
 */
#include "engine/files/Folders.h"

#include "engine/files/Files.h"

namespace {

String userFolder;
String readOnlyFolder;

String ToFullPath(const String& folder) {
    // Empty stays empty, which `GetUser` takes for not set.
    if (folder.IsEmpty()) return folder;
    return std::filesystem::absolute(Files::ToNative(folder)).string();
}

} // namespace

void Folders::SetUser(const String& folder) {
    userFolder = ToFullPath(folder);
}

String Folders::GetUser() {
    if (userFolder.IsEmpty()) throw Error("the user's folder has not been set");
    return userFolder;
}

String Folders::GetWritable() {
    return Files::Join(GetUser(), "files");
}

void Folders::SetReadOnly(const String& folder) {
    readOnlyFolder = ToFullPath(folder);
}

String Folders::GetReadOnly() {
    return readOnlyFolder;
}

String Folders::GetWorking() {
    return std::filesystem::current_path().string();
}
