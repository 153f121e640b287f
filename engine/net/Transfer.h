#pragma once

#include "engine/files/DraftFile.h"
#include "engine/object/List.h"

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

    /// The status must be known by now, since it decides where the bytes go.
    void Add(std::string_view bytes);
    void Finish();
    void Discard();

    String file; // none for an answer into memory
    int status = 0;
    int64_t length = -1;
    int64_t received = 0;
    std::string body;
    std::optional<DraftFile> draft;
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
