/*
 * Fetches pictures by address for whoever sends a request message, and keeps them as files. A
 * request is answered from its file if that can be decoded; otherwise it joins a queue that is
 * worked off one download at a time. Each finished download, good or failed, starts the next.
 * Errors end in the log and do not reach the sender.
 */
#include "game/content/WebImageController.h"

#include "engine/draw/Texture.h"
#include "engine/files/Files.h"
#include "engine/files/Folders.h"
#include "engine/net/HttpRequest.h"
#include "engine/object/Log.h"
#include "engine/text/Strings.h"
#include "game/core/messages/Msg_WebImage.h"

namespace {

/// The folder also holds logs, lists and bundles of any name, but none that ends like a picture. So whatever an
/// address ends in, it can name none of them, nor lead out of the folder.
String ToPictureName(const String& name) {
    // Slashes are gone already, since SetURL keeps only what follows the last one. A name like
    // "photo?id=7" becomes "photo?id=7.image", while "Cat.PNG" stays as it is, because the
    // lower-case copy serves only the test.
    const String flat = Strings::Replace(name, "\\", "_");
    const std::string lower = Strings::ToLower(flat);
    const bool isPicture = lower.ends_with(".png") || lower.ends_with(".jpg") || lower.ends_with(".jpeg");
    return isPicture || name.IsEmpty() ? flat : flat + ".image";
}

/// A damaged file is deleted, so that the picture is fetched again.
Ref<Texture> ReadStored(const String& file) {
    if (!Files::Exists(file)) return nullptr;
    const Ref<Texture> texture = Texture::Decode(Files::ReadBytes(file));
    if (!texture) Files::Delete(file);
    return texture;
}

void StoreAndDeliver(const WebImageController::RequestInfo& requestInfo, const HttpRequest& download) {
    if (!download.GetError().IsEmpty()) throw Error(download.GetError());
    const Bytes bytes = download.GetBytes();
    // Decoding comes before writing, so that an error page sent in place of a picture is not
    // stored.
    const Ref<Texture> texture = Texture::Decode(bytes);
    if (!texture) throw FormatError("It is no picture");
    Files::WriteBytes(requestInfo.SavePath(), bytes);
    // The file is written by now, so an error thrown by the callback is logged but does not cost
    // the stored picture.
    requestInfo.CallBack(texture);
}

void LogFailureOf(const WebImageController::RequestInfo& requestInfo, auto action) {
    try {
        action();
    } catch (const Error& error) {
        Log::Error("Web image {}: {}", requestInfo.URL(), error.ToString());
    }
}

} // namespace

String WebImageController::RequestInfo::URL() const {
    return _url;
}

void WebImageController::RequestInfo::SetURL(const String& value) {
    _url = value;
    // Only the first address that is not empty names the file; a later one changes just where the
    // download comes from.
    if (_fileName.IsEmpty() && !value.IsEmpty()) _fileName = Strings::Split(value, "/").Last();
}

String WebImageController::RequestInfo::FileName() const {
    return _fileName;
}

String WebImageController::RequestInfo::SavePath() const {
    return Files::Join(Folders::GetWritable(), ToPictureName(_fileName));
}

void WebImageController::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener(MessageID::Request_Web_Image);
}

void WebImageController::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    const Ref<Msg_WebImage> wanted = data.As<Msg_WebImage>();
    if (msgID != MessageID::Request_Web_Image || !wanted) return;
    const auto requestInfo = New<RequestInfo>();
    requestInfo->SetURL(wanted->URL);
    requestInfo->CallBack = wanted->CallBack;
    LogFailureOf(*requestInfo, [&] { Answer(requestInfo); });
}

void WebImageController::Answer(const Ref<RequestInfo>& requestInfo) {
    // The stored file is looked for only on arrival. A request that is already queued will
    // download even if another has stored the same file meanwhile.
    if (const Ref<Texture> stored = ReadStored(requestInfo->SavePath())) return requestInfo->CallBack(stored);
    _requests.Add(requestInfo);
    RequestWebImage();
}

void WebImageController::RequestWebImage() {
    if (_currentRequestInfo || _requests.IsEmpty()) return;
    // This reference also serves as the mark that a download is running, so it is set before the
    // task starts.
    _currentRequestInfo = _requests[0];
    _requests.RemoveAt(0);
    Start(DownloadImage(_currentRequestInfo));
}

// The request is taken by value because the task outlives the call, and must still own it after
// the wait.
Task WebImageController::DownloadImage(Ref<RequestInfo> requestInfo) {
    const Ref<HttpRequest> download = HttpRequest::Get(requestInfo->URL());
    co_await download;
    LogFailureOf(*requestInfo, [&] { StoreAndDeliver(*requestInfo, *download); });
    // This has to be cleared first, or RequestWebImage would return at once and the queue would
    // stand still.
    _currentRequestInfo = nullptr;
    RequestWebImage();
}
