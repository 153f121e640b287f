#pragma once

#include "game/core/bus/MessageListener.h"

class Texture;

/// Answers `Request_Web_Image`. Pictures are downloaded one at a time, and read from the writable folder once they are
/// there. Whoever asks for one that cannot be had is never called back.
class WebImageController : public MessageListener {
public:
    class RequestInfo : public Object {
    public:
        Callback<void(const Ref<Texture>&)> CallBack;

        String URL() const;
        void SetURL(const String& value);

        /// The last part of the first address that was set. Addresses that agree in it share a file.
        String FileName() const;
        String SavePath() const;

    private:
        String _url = "";
        String _fileName = "";
    };

    /// Starts the next download, unless one is running.
    void RequestWebImage();
    Task DownloadImage(Ref<RequestInfo> requestInfo);

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void Answer(const Ref<RequestInfo>& requestInfo);

    List<Ref<RequestInfo>> _requests;
    Ref<RequestInfo> _currentRequestInfo;
};
