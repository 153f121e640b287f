#include "engine/net/CurlTransfer.h"

#include <curl/curl.h>
#include <netinet/in.h>
#include <netinet/tcp.h>
#include <sys/socket.h>

#include "engine/net/Stopwatch.h"
#include "engine/net/Url.h"
#include "engine/object/Error.h"

namespace Internal {
namespace {

/// A line may die without a word, as while the device sleeps or changes its network. The other machine confirms each
/// packet however slow its server is, so one that has confirmed none for so long is out of reach.
constexpr int DeadLineSeconds = 30;
constexpr long SecondsBetweenProbes = 10;

/// Shared by all transfers, so that they reuse each other's connections.
CURLM* Pool() {
    static CURLM* const pool = curl_multi_init();
    return pool;
}

bool IsToken(std::string_view text) {
    return !text.empty() && std::ranges::all_of(text, [](char c) { return c > ' ' && c <= '~' && c != ':'; });
}

/// The value may be a credential, so no error text shows it.
std::string ToLine(const HttpHeader& header) {
    const std::string& value = header.value;
    if (!IsToken(header.name)) throw ArgumentError("a header's name is not valid");
    if (value.find_first_of(std::string_view("\r\n\0", 3)) != value.npos)
        throw ArgumentError(fmt::format("the header {} holds a line break", header.name));

    // To libcurl "Name;" is an empty header, and "Name:" one that is left out.
    const bool blank = value.find_first_not_of(" \t\v\f") == value.npos;
    return blank ? header.name + ";" : header.name + ": " + value;
}

/// This machine, and what the environment exempts.
std::string HostsWithoutProxy() {
    String exempt = std::getenv("no_proxy");
    if (exempt.IsEmpty()) exempt = std::getenv("NO_PROXY");
    return exempt == "*" ? exempt : "localhost,127.0.0.0/8,::1," + exempt;
}

class CurlTransfer final : public Transfer {
public:
    CurlTransfer(const HttpQuestion& question, HttpLimits limits, HttpAnswer& answer)
        : _limits(limits), _answer(answer) {
        if (!_handle) throw Error("no request can be made");
        SetAddress(question.url);
        SetMethodAndBody(question);
        SetHeaders(question);
        SetCallbacks();
        WatchLine();
        if (const CURLMcode code = curl_multi_add_handle(Pool(), _handle.get())) throw Error(curl_multi_strerror(code));
    }

    ~CurlTransfer() override { curl_multi_remove_handle(Pool(), _handle.get()); }

    Step Advance() override {
        if (!_result) RunPool();
        if (_result) return Conclude();

        if (const curl_off_t sent = Info<curl_off_t>(CURLINFO_SIZE_UPLOAD_T); std::exchange(_sent, sent) != sent)
            _moved = true;
        if (std::exchange(_moved, false)) {
            _silence = {};
            return Step::Moved;
        }
        if (_silence.Passed(_connected ? _limits.stallSeconds : _limits.connectSeconds))
            throw Error(_connected ? "the server has gone silent" : "the server was not reached in time");
        return Step::Waiting;
    }

private:
    static void RunPool() {
        int count = 0;
        if (const CURLMcode code = curl_multi_perform(Pool(), &count)) throw Error(curl_multi_strerror(code));
        while (const CURLMsg* message = curl_multi_info_read(Pool(), &count)) {
            CurlTransfer* transfer = nullptr;
            curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &transfer);
            if (message->msg == CURLMSG_DONE) transfer->_result = message->data.result;
        }
    }

    void Set(CURLoption option, auto value) {
        if (const CURLcode code = curl_easy_setopt(_handle.get(), option, value)) throw Error(curl_easy_strerror(code));
    }

    template <class T>
    T Info(CURLINFO kind) const {
        T value = 0;
        curl_easy_getinfo(_handle.get(), kind, &value);
        return value;
    }

    void SetAddress(const String& url) {
        if (!Url::IsHttp(url)) throw ArgumentError("this is no http, https or file address");
        Set(CURLOPT_URL, Url::Parse(url)->ToString().Str().c_str());
        Set(CURLOPT_PROTOCOLS_STR, "http,https"); // holds for redirects too
        Set(CURLOPT_FOLLOWLOCATION, 1L);
        Set(CURLOPT_MAXREDIRS, 10L);
        Set(CURLOPT_NOPROXY, HostsWithoutProxy().c_str());
        Set(CURLOPT_SUPPRESS_CONNECT_HEADERS, 1L);

        // The system's folder of authorities is read as needed; its one big file would cost several frames.
        Set(CURLOPT_CAINFO, std::getenv("SSL_CERT_FILE"));

        Set(CURLOPT_NOSIGNAL, 1L);
        Set(CURLOPT_QUICK_EXIT, 1L); // or else an abort would wait for the name lookup
        Set(CURLOPT_BUFFERSIZE, 256L * 1024);
    }

    void SetMethodAndBody(const HttpQuestion& question) {
        if (!IsToken(question.method)) throw ArgumentError("the method is not valid");
        if (question.method == "GET" && question.body.empty()) return;
        Set(CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(question.body.size()));
        Set(CURLOPT_COPYPOSTFIELDS, question.body.data());
        if (question.method == "POST") return;
        Set(CURLOPT_CUSTOMREQUEST, question.method.Str().c_str());
        Set(CURLOPT_POSTREDIR, long(CURL_REDIR_POST_ALL)); // the method outlasts a redirect, so its body must too
    }

    void SetHeaders(const HttpQuestion& question) {
        for (const HttpHeader& header : question.headers) AddLine(ToLine(header));
        AddLine(question.contentType.IsEmpty() ? "Content-Type:" : ToLine({"Content-Type", question.contentType}));
        AddLine("Expect:");
        Set(CURLOPT_HTTPHEADER, _lines.get());
    }

    void AddLine(const std::string& line) { _lines.reset(curl_slist_append(_lines.release(), line.c_str())); }

    void SetCallbacks() {
        for (const CURLoption option : {CURLOPT_PRIVATE, CURLOPT_PREREQDATA, CURLOPT_HEADERDATA, CURLOPT_WRITEDATA})
            Set(option, this);
        Set(CURLOPT_PREREQFUNCTION, &OnConnected);
        Set(CURLOPT_HEADERFUNCTION, &OnHeaderLine);
        Set(CURLOPT_WRITEFUNCTION, &OnBody);
        Set(CURLOPT_ERRORBUFFER, _errorText);
    }

    void WatchLine() {
        Set(CURLOPT_TCP_KEEPALIVE, 1L);
        Set(CURLOPT_TCP_KEEPIDLE, SecondsBetweenProbes);
        Set(CURLOPT_TCP_KEEPINTVL, SecondsBetweenProbes);
        Set(CURLOPT_SOCKOPTFUNCTION, &OnSocket);
    }

    static int OnSocket(void*, curl_socket_t socket, curlsocktype) {
        constexpr int milliseconds = DeadLineSeconds * 1000; // probes alone say nothing of a packet that is under way
        setsockopt(socket, IPPROTO_TCP, TCP_USER_TIMEOUT, &milliseconds, sizeof milliseconds);
        return CURL_SOCKOPT_OK;
    }

    static int OnConnected(CurlTransfer* self, char*, char*, int, int) {
        self->_connected = self->_moved = true;
        return CURL_PREREQFUNC_OK;
    }

    static size_t OnHeaderLine(char* bytes, size_t, size_t count, CurlTransfer* self) {
        const std::string_view line(bytes, count);
        self->_moved = true;
        if (line.starts_with("HTTP/")) self->_answer.status = 0; // after a redirect, the next answer begins
        if (line == "\r\n" || line == "\n")
            self->_answer.status = static_cast<int>(self->Info<long>(CURLINFO_RESPONSE_CODE));
        return count;
    }

    static size_t OnBody(char* bytes, size_t, size_t count, CurlTransfer* self) {
        try {
            self->_moved = true;
            self->_answer.length = self->Info<curl_off_t>(CURLINFO_CONTENT_LENGTH_DOWNLOAD_T);
            self->_answer.Add({bytes, count});
            return count;
        } catch (const std::exception&) {
            self->_storingError = std::current_exception();
            return CURL_WRITEFUNC_ERROR;
        }
    }

    Step Conclude() const {
        if (_storingError) std::rethrow_exception(_storingError);
        if (*_result != CURLE_OK) throw Error(*_errorText ? _errorText : curl_easy_strerror(*_result));

        // A connection that ends among the headers is a success to libcurl.
        if (_answer.status < 200) throw Error("the answer ends before its headers do");
        _answer.url = Info<char*>(CURLINFO_EFFECTIVE_URL);
        return Step::Finished;
    }

    HttpLimits _limits;
    HttpAnswer& _answer;
    char _errorText[CURL_ERROR_SIZE] = {};
    std::unique_ptr<curl_slist, void (*)(curl_slist*)> _lines{nullptr, curl_slist_free_all};
    std::unique_ptr<CURL, void (*)(CURL*)> _handle{curl_easy_init(), curl_easy_cleanup};

    bool _connected = false;
    bool _moved = false;
    curl_off_t _sent = 0;
    Stopwatch _silence;
    std::exception_ptr _storingError;
    std::optional<CURLcode> _result;
};

} // namespace

std::unique_ptr<Transfer> AskServer(const HttpQuestion& question, HttpLimits limits, HttpAnswer& answer) {
    return std::make_unique<CurlTransfer>(question, limits, answer);
}

} // namespace Internal
