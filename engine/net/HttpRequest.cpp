/*
 * Carries a request from question to answer or failure. Its state lies in three members: a
 * transfer while it is open, then either a status in the answer or a reason in _failure. Send
 * picks the transfer by the address and lists the request in Open, from where Http advances it.
 * Finishing, failing and aborting all go through End, which closes the transfer and takes the
 * request off the list.
 */
#include "engine/net/HttpRequest.h"

#include "engine/net/CurlTransfer.h"
#include "engine/net/FileTransfer.h"
#include "engine/object/Error.h"

using namespace Internal;

HttpRequest::HttpRequest(const String& method, const String& url) : _question{method, url} {}

Ref<HttpRequest> HttpRequest::Get(const String& url) {
    return New<HttpRequest>("GET", url)->Send();
}

void HttpRequest::AddHeader(const String& name, const String& value) {
    _question.headers.push_back({name, value});
}

void HttpRequest::SetBody(const Bytes& body, const String& contentType) {
    _question.body = AsText(body);
    _question.contentType = contentType;
}

Ref<HttpRequest> HttpRequest::Send() {
    // Open, answered or failed: in each case it has had its one chance, and an abort before
    // sending uses that up too.
    if (_transfer || HasAnswer() || !_failure.IsNone()) return this;
    try {
        constexpr std::string_view FileScheme = "file://";
        const std::string& url = _question.url;
        if (url.starts_with(FileScheme)) _transfer = ReadFile(url.substr(FileScheme.size()), _answer);
        else _transfer = AskServer(_question, {ConnectSeconds, StallSeconds}, _answer);
        Open().Add(this);
    } catch (const Error& error) {
        Fail(error.GetMessage());
    }
    return this;
}

void HttpRequest::Abort() {
    if (!HasAnswer() && _failure.IsNone()) Fail("the request was aborted");
}

bool HttpRequest::IsDone() const {
    // Also true before Send, so being done doesn't mean that there is an answer.
    return !_transfer;
}

float HttpRequest::GetProgress() const {
    if (HasAnswer()) return 1;
    // A length of 0 or less gives 0 and avoids the division; more bytes than announced still give
    // 1.
    return _answer.length > 0 ? std::min(float(_answer.received) / float(_answer.length), 1.0f) : 0;
}

int64_t HttpRequest::GetReceivedBytes() const {
    return _answer.received;
}

bool HttpRequest::HasAnswer() const {
    // The status can be set while the body is still arriving, so it counts only once the transfer
    // is gone.
    return IsDone() && _answer.status != 0;
}

int HttpRequest::GetStatus() const {
    return HasAnswer() ? _answer.status : 0;
}

String HttpRequest::GetError() const {
    if (!IsDone()) return nullptr;
    if (!HasAnswer()) return _failure.IsNone() ? "the request has not been sent" : _failure;
    if (_answer.IsSuccess()) return nullptr;
    return fmt::format("HTTP status {}", _answer.status);
}

String HttpRequest::GetText() const {
    return HasAnswer() ? DecodeText(_answer.body) : "";
}

Bytes HttpRequest::GetBytes() const {
    return HasAnswer() ? ToBytes(_answer.body) : Bytes();
}

const List<Ref<HttpRequest>>& HttpRequest::Open() {
    // Never deleted, so the list still exists while other static objects are destroyed at exit.
    static const auto* requests = new List<Ref<HttpRequest>>;
    return *requests;
}

bool HttpRequest::Advance() {
    try {
        const Transfer::Step step = _transfer->Advance();
        if (step != Transfer::Step::Finished) return step == Transfer::Step::Moved;
        End();
    } catch (const std::exception& error) {
        Fail(error.what());
    }
    // An ending counts as movement, which lets Http::Update go another round if time is left.
    return true;
}

void HttpRequest::Fail(const String& reason) {
    _failure = reason;
    _answer.Discard();
    End();
}

void HttpRequest::End() {
    _transfer = nullptr;
    // The list may hold the last reference, so the members are dealt with first.
    Open().Remove(this);
}
