#pragma once

#include "engine/net/Transfer.h"
#include "engine/task/Task.h"

/// One question to an http, https or file address, and its answer:
///
///     const auto request = HttpRequest::Get(address);
///     co_await request;
///     if (request->GetError().IsEmpty()) Show(request->GetText());
///
/// Nothing here throws; whatever goes wrong ends the request without an answer. Once sent, it runs to its end even if
/// nobody holds it. What follows "file://" is a path just as it is written, without escapes.
class HttpRequest : public Operation {
public:
    /// How long it may take to reach the server, and how long the server may then stay silent at a stretch.
    float ConnectSeconds = 15;
    float StallSeconds = 30;

    HttpRequest(const String& method, const String& url);

    /// A GET that is already sent.
    static Ref<HttpRequest> Get(const String& url);

    /// Headers leave in this order, empty ones too. One with a line break in it fails the request.
    void AddHeader(const String& name, const String& value);

    /// Without a body, a POST or PUT has the length 0 and no content type.
    void SetBody(const Bytes& body, const String& contentType);

    /// Gives the request itself, to be awaited. Only the first call sends.
    Ref<HttpRequest> Send();
    void Abort();

    bool IsDone() const override;

    /// From 0 to 1; it stays at 0 until the end if the server tells no length.
    float GetProgress() const;
    int64_t GetReceivedBytes() const;

    /// Whether a whole answer has come, whatever its status. One that was cut short is none.
    bool HasAnswer() const;

    /// 0 without an answer; a file that could be read counts as 200.
    int GetStatus() const;

    /// Where a server's answer has come from, after any redirects.
    String GetAnswerUrl() const { return _answer.url; }

    /// Why there is no answer, or "HTTP status 404" for an answer outside 200 to 299. Otherwise none.
    String GetError() const;

    /// The answer's body, with an error status too. The text is as `DecodeText` reads it.
    String GetText() const;
    Bytes GetBytes() const;

private:
    friend class Http;

    static const List<Ref<HttpRequest>>& Open();

    /// False when nothing has moved.
    bool Advance();
    void Fail(const String& reason);
    void End();

    Internal::HttpQuestion _question;
    Internal::HttpAnswer _answer;
    std::unique_ptr<Internal::Transfer> _transfer; // while the request is open
    String _failure;
};
