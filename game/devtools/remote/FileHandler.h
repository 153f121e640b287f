#pragma once

#include "game/devtools/remote/wire/BaseJsonRpcEndpoint.h"

namespace Ostrel::Moxtor {

enum class FileType { DEFAULT };

class SmallFileStruct : public WireRecord {
public:
    String MD5 = "";
    Bytes Content = nullptr;
};

/// Takes the files that one peer uploads into the tool's folder.
class FileHandler : public Object, public IMarkedMethods {
public:
    // A subscriber gives 0 for success, or else its own code, and the reason in `errMsg`.
    using OnUploadFileHandler = Callback<int(const String& oldFilePath, const String& tempFilePath, String& errMsg)>;
    using OnFinishedUploadHandler =
        Callback<int(const String& moxtorDir, const List<String>& oldFilePaths, FileType type, String& errMsg)>;

    static inline List<OnUploadFileHandler> OnUploadFile;
    static inline List<OnFinishedUploadHandler> OnFinishedUpload;

    explicit FileHandler(const Ref<BaseJsonRpcEndpoint>& rpcEndpoint);

    static String GetMoxtorDirectory();

    /// Empties the tool's folder unless this very build has filled it.
    static void TryResetMoxtorDirectory();

    List<MoxtorRpcAttribute> GetRpcMarks() const override;

    /// Chunk 1 begins a file, higher ones add to it, 0 ends it, and a negative one gives it up.
    void OnFileHandle(const String& relaPath, int chunk, const Bytes& data);
    void OnFinishedUploadAll(FileType fileType);
    void AcquireNativePluginDirectory();

private:
    enum class Upload { UnderWay, Finished };

    void ChunkHandle(const String& relaPath, int chunk, const Bytes& data);
    void FinishUpload(const String& oldRelaPath, const String& tempFilePath);
    void TellMissing(const String& events, const String& message) const;

    Weak<BaseJsonRpcEndpoint> RpcEndpoint;
    Map<String, Upload> m_Path2Writers; // no file stays open between two chunks
    String m_MoxtorDir = GetMoxtorDirectory();
};

/// Hands out files of the writable folder, each in one message.
class FileDownLoader : public MoxtorRpcHandler {
public:
    explicit FileDownLoader(const Ref<BaseJsonRpcEndpoint>& rpcEndPoint);

    List<MoxtorRpcAttribute> GetRpcMarks() const override;

    void DownloadSmallSingleFile(int64_t requestId, const String& deviceFilePath);

private:
    Weak<BaseJsonRpcEndpoint> m_RpcEndPoint;
};

class FileCompressUtils {
public:
    /// Does nothing: uploads stay as they have come.
    static void ZipDecompress(const String& filePath, const String& destinationDirectoryName);
};

} // namespace Ostrel::Moxtor
