#include "engine/net/Transfer.h"

#include "engine/object/Error.h"

namespace {

/// Growing a large body again and again would cost frames, but the length is only what the server claims.
constexpr int64_t MostToReserve = 256 << 20;
constexpr int64_t MostInMemory = 512 << 20;

} // namespace

namespace Internal {

void HttpAnswer::Add(std::string_view bytes) {
    received += std::ssize(bytes);
    if (std::max(received, length) > MostInMemory) throw Error("the answer is too large");
    if (body.empty()) body.reserve(std::clamp<int64_t>(length, 0, MostToReserve));
    body += bytes;
}

void HttpAnswer::Discard() {
    status = 0;
    body = std::string();
}

} // namespace Internal
