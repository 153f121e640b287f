#pragma once

#include "engine/object/List.h"
#include "engine/object/String.h"

namespace Internal {

struct HttpHeader {
    String name;
    String value;
};

struct HttpQuestion {
    String method;
    String url;
    std::vector<HttpHeader> headers;
    std::string body;
    String contentType;
};

/// An answer as far as it has come.
struct HttpAnswer {
    bool IsSuccess() const { return status >= 200 && status < 300; }

    /// Throws for an answer that is, or says that it will be, too large to hold.
    void Add(std::string_view bytes);
    void Discard();

    String url; // after any redirects; none for a file
    int status = 0;
    int64_t length = -1;
    int64_t received = 0;
    std::string body;
};

/// Fills an answer step by step. Ending the object cancels what is left.
class Transfer {
public:
    enum class Step { Waiting, Moved, Finished };

    virtual ~Transfer() = default;

    /// Never waits. Throws when the answer cannot be completed.
    virtual Step Advance() = 0;
};

} // namespace Internal
