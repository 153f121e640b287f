#include "game/devtools/remote/FileHandler.h"

#include "engine/device/Application.h"
#include "engine/files/Cipher.h"
#include "engine/files/Files.h"
#include "engine/files/Folders.h"
#include "engine/object/Log.h"
#include "engine/text/Strings.h"
#include "engine/types/Members.h"
#include "game/devtools/remote/StaticTools.h"

namespace Ostrel::Moxtor {

namespace {

/// The code of a subscriber that has thrown.
constexpr int Thrown = 2;

template <class Handler>
List<Handler> Living(const List<Handler>& subscribers) {
    return subscribers.FindAll([](const Handler& subscriber) { return bool(subscriber); });
}

String MethodNameOf(const Any& callback) {
    const Ref<CallbackBody> body = callback.As<CallbackBody>();
    const Any owner = body->GetOwner().LockAny().Identity();
    for (const TypeInfo* type = owner.GetType(); type; type = type->GetBase())
        for (const MethodInfo& method : type->GetDeclaredMethods())
            if (!method.IsStatic() && method.HasBody() &&
                method.FindBodyFor(owner, Dispatch::Virtual) == body->FindMethodBody())
                return method.GetName();
    return "(unnamed)";
}

} // namespace

FileHandler::FileHandler(const Ref<BaseJsonRpcEndpoint>& rpcEndpoint) : RpcEndpoint(rpcEndpoint) {
    Files::MakeFolder(m_MoxtorDir);
}

String FileHandler::GetMoxtorDirectory() {
    return Files::Join(Folders::GetWritable(), "moxtor");
}

void FileHandler::TryResetMoxtorDirectory() {
    const String folder = GetMoxtorDirectory();
    const String record = Files::Join(folder, "buildGuid.txt");
    const String build = Application::GetBuildId();
    MoxtorSettings::LogProgress("Application.buildGuid is: " + build);

    const String recorded = Files::Exists(record) ? Files::ReadText(record) : nullptr;
    if (!recorded.IsNone()) MoxtorSettings::LogProgress("buildGuid recorded in moxtor is: " + recorded);
    if (Files::FolderExists(folder) && recorded != build) {
        Log::Info("buildGuid recorded in moxtor {}, cleanup moxtor directory!",
                  recorded.IsNone() ? "not found" : "outdated");
        Files::DeleteFolder(folder);
    }
    Files::WriteText(record, build);
}

List<MoxtorRpcAttribute> FileHandler::GetRpcMarks() const {
    return {{"OnFileHandle"}, {"OnFinishedUploadAll"}, {"AcquireNativePluginDirectory"}};
}

void FileHandler::OnFileHandle(const String& relaPath, int chunk, const Bytes& data) {
    const String file = Files::JoinInside(m_MoxtorDir, relaPath);
    if (file.IsNone()) throw ArgumentError(fmt::format("{} is outside the tool's folder", relaPath));
    if (chunk < 0) {
        m_Path2Writers.Remove(relaPath);
        return Log::Error("Upload Stop！");
    }
    if (chunk == 1) {
        if (Living(OnUploadFile).IsEmpty() && Living(OnFinishedUpload).IsEmpty())
            TellMissing("OnUploadFile,OnFinishedUpload", "missing callbacks after file upload finished!");
        Files::WriteText(file, "");
        m_Path2Writers.Set(relaPath, Upload::UnderWay);
    }
    if (m_Path2Writers.Get(relaPath, Upload::Finished) != Upload::UnderWay)
        throw ArgumentError(fmt::format("{} is not being uploaded", relaPath));
    if (chunk > 0) return ChunkHandle(relaPath, chunk, data);

    m_Path2Writers.Set(relaPath, Upload::Finished);
    const String digest = StaticTools::GetMD5HashFromFile(file);
    FinishUpload(relaPath, file);
    RpcEndpoint->Call("OnAckChunk", {relaPath, 0, digest});
}

void FileHandler::ChunkHandle(const String& relaPath, int chunk, const Bytes& data) {
    Files::AppendText(Files::Join(m_MoxtorDir, relaPath), AsText(data));
    RpcEndpoint->Call("OnAckChunk", {relaPath, chunk, ""});
}

void FileHandler::FinishUpload(const String& oldRelaPath, const String& tempFilePath) {
    if (Living(OnUploadFile).IsEmpty())
        return TellMissing("OnUploadFile", "file " + oldRelaPath + " uploaded, but no finish callback!");

    for (const OnUploadFileHandler& subscriber : Living(OnUploadFile)) {
        const std::string about = fmt::format("File: {}, method: {}", oldRelaPath, MethodNameOf(subscriber));
        String reason = "";
        int code = Thrown;
        try {
            code = subscriber(oldRelaPath, tempFilePath, reason);
        } catch (const std::exception& failure) {
            reason = failure.what();
        }
        if (code == 0) RpcEndpoint->Call("OnInfo", {about + " success!"});
        else RpcEndpoint->Call("OnErrorPopup", {fmt::format("{} failed ! ({}) (Error code: {})", about, reason, code)});
    }
}

void FileHandler::OnFinishedUploadAll(FileType fileType) {
    if (Living(OnFinishedUpload).IsEmpty())
        return TellMissing("OnFinishedUpload", "All files uploaded, but no finish callback!");

    const List<String> paths = std::exchange(m_Path2Writers, {}).Keys();
    for (const OnFinishedUploadHandler& subscriber : Living(OnFinishedUpload)) {
        const String about = "method: " + MethodNameOf(subscriber);
        String reason = "";
        int code = Thrown;
        try {
            code = subscriber(m_MoxtorDir, paths, fileType, reason);
        } catch (const Error& failure) {
            reason = failure.GetMessage() + "\n" + failure.GetStackText();
        } catch (const std::exception& failure) {
            reason = failure.what();
        }
        RpcEndpoint->Call("OnAck", {code, code == 0 ? about + " success!" : about + " failed!(" + reason + ")"});
    }
}

void FileHandler::TellMissing(const String& events, const String& message) const {
    RpcEndpoint->Call("OnMissingCustomCallback", {events, message});
}

void FileHandler::AcquireNativePluginDirectory() {
    const String processor = Device::GetProcessor();
    if (!Strings::Contains(Strings::ToUpper(processor), "ARM"))
        return Log::Error("unsupported processerType: {}", processor);

    const std::string application = Files::ToNative(Folders::GetReadOnly()).parent_path();
    const String folder = fmt::format("{}/lib/{}/", application, Device::Is64Bit() ? "arm64" : "arm");
    Log::Info("soDir: {}", folder);
    if (Files::FolderExists(folder)) RpcEndpoint->Call("OnAcquireNativePluginDirectory", {folder, processor});
    else RpcEndpoint->Call("OnError", {"native plugin directory not exists: " + folder + " " + processor});
}

FileDownLoader::FileDownLoader(const Ref<BaseJsonRpcEndpoint>& rpcEndPoint) : m_RpcEndPoint(rpcEndPoint) {}

List<MoxtorRpcAttribute> FileDownLoader::GetRpcMarks() const {
    return {MoxtorRpcAttribute{"DownloadSmallSingleFile"}};
}

void FileDownLoader::DownloadSmallSingleFile(int64_t requestId, const String& deviceFilePath) {
    const auto answer = New<SmallFileStruct>();
    const String file = Files::JoinInside(Folders::GetWritable(), deviceFilePath);
    if (!file.IsNone() && Files::Exists(file)) {
        answer->Content = Files::ReadBytes(file);
        answer->MD5 = Md5Hex(answer->Content);
    } else {
        Log::Info("[Device] File is not exist, path = {}", file.IsNone() ? deviceFilePath : file);
    }
    m_RpcEndPoint->Response(requestId, answer);
}

void FileCompressUtils::ZipDecompress(const String& filePath, const String& destinationDirectoryName) {}

} // namespace Ostrel::Moxtor
