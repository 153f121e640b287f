#include "engine/net/Transfer.h"

namespace Internal {

void HttpAnswer::Add(std::string_view bytes) {
    received += std::ssize(bytes);
    if (file.IsNone() || !IsSuccess()) {
        body += bytes;
        return;
    }
    if (!draft) draft.emplace(file);
    draft->Write(bytes);
}

void HttpAnswer::Finish() {
    Add(""); // an empty body makes a file too
    if (draft) draft->Commit();
    draft.reset();
}

void HttpAnswer::Discard() {
    status = 0;
    body = std::string();
    draft.reset();
}

} // namespace Internal
