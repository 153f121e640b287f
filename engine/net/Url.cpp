/*
 * Takes addresses apart with libcurl's URL parser and puts them together again. Parse sets the
 * rules for what counts as an address; IsHttp asks it, and ResolveHttp passes its result through
 * IsHttp, so a resolved link obeys the same rules.
 */
#include "engine/net/Url.h"

#include <curl/curl.h>

namespace {

// The library allocates the text, so it is released with curl_free once the String has been made;
// a missing part leaves the pointer null.
String PartOf(CURLU* url, CURLUPart part) {
    char* text = nullptr;
    curl_url_get(url, part, &text, 0);
    const std::unique_ptr<char, void (*)(void*)> owner(text, curl_free);
    return text;
}

/// The parser forgives a slash too few or too many, and would take the first folder of "http:///a/b" for the host.
bool HasHost(std::string_view text) {
    // Without a colon the rest is empty and the test fails, as it does for "http:/a", where one
    // slash is lacking.
    const std::string_view rest = text.substr(std::min(text.find(':'), text.size()));
    return rest.starts_with("://") && !rest.starts_with(":///");
}

String EscapeAllBut(std::string_view text, auto stays) {
    std::string escaped;
    // Bytes are taken as unsigned so that those above 127 give two hex digits: "é" in UTF-8
    // becomes %C3%A9.
    for (const unsigned char letter : text) {
        if (stays(letter)) escaped += static_cast<char>(letter);
        else escaped += fmt::format("%{:02X}", letter);
    }
    return escaped;
}

} // namespace

std::optional<Url> Url::Parse(const String& text) {
    // The library reads up to the first zero byte, so whatever followed one would be ignored
    // unnoticed.
    if (!HasHost(text) || text.Str().find('\0') != std::string::npos) return std::nullopt;
    const std::unique_ptr<CURLU, void (*)(CURLU*)> url(curl_url(), curl_url_cleanup);
    if (curl_url_set(url.get(), CURLUPART_URL, text.Str().c_str(), CURLU_NON_SUPPORT_SCHEME | CURLU_ALLOW_SPACE))
        return std::nullopt;

    const String query = PartOf(url.get(), CURLUPART_QUERY);
    const String target = PartOf(url.get(), CURLUPART_PATH) + (query.IsEmpty() ? "" : "?") + query;
    // A percent sign stays as it is, so "/a b%20c" becomes "/a%20b%20c" and what was escaped is
    // not escaped twice.
    return Url{.scheme = PartOf(url.get(), CURLUPART_SCHEME),
               .host = PartOf(url.get(), CURLUPART_HOST),
               .port = std::atoi(PartOf(url.get(), CURLUPART_PORT).Str().c_str()),
               .target = EscapeAllBut(target, [](unsigned char letter) { return letter > ' ' && letter <= '~'; })};
}

bool Url::IsHttp(const String& text) {
    const std::optional<Url> url = Parse(text);
    return url && (url->scheme == "http" || url->scheme == "https");
}

String Url::ResolveHttp(const String& base, const String& link) {
    const std::unique_ptr<CURLU, decltype(&curl_url_cleanup)> parts(curl_url(), curl_url_cleanup);
    curl_url_set(parts.get(), CURLUPART_URL, base.Str().c_str(), CURLU_ALLOW_SPACE);
    curl_url_set(parts.get(), CURLUPART_FRAGMENT, nullptr, 0); // or the library would take it for a part of the path
    char* text = nullptr;
    if (curl_url_set(parts.get(), CURLUPART_URL, link.Str().c_str(), CURLU_ALLOW_SPACE) ||
        curl_url_get(parts.get(), CURLUPART_URL, &text, 0))
        return nullptr;
    const String whole = text;
    curl_free(text);
    // The library also resolves links of other schemes, such as ftp, which are turned away here.
    return IsHttp(whole) ? whole : nullptr;
}

String Url::Escape(const String& value) {
    constexpr std::string_view Plain = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-._~";
    return EscapeAllBut(value, [&](char letter) { return Plain.find(letter) != Plain.npos; });
}

String Url::GetAuthority() const {
    return port == 0 ? host : host + fmt::format(":{}", port);
}

String Url::ToString() const {
    return scheme + "://" + GetAuthority() + target;
}
