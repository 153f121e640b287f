#pragma once

#include "game/core/bus/MessageListener.h"
#include "game/player/resources/Data_Asset.h"

class Image;
class Label;
class UIProgressBarBase;

/// The screen before the title: compares the content lists with what is installed, and downloads what is missing.
class UIContentsDownload : public MessageListener {
public:
    /// A content list. On the server and in the local settings it is encrypted JSON.
    class DownloadContentsInfo : public Object {
    public:
        String Version;
        List<Ref<Data_Asset>> Infos;

        /// None for a text that does not decrypt or read, and for a list with a name that leads out of its folder.
        static Ref<DownloadContentsInfo> Read(const String& encrypted);
    };

    static constexpr int CheckDownloadFailedCount = 5; // retries, for lists and files together
    static constexpr float NextTipInterval = 8;
    static inline const String TipTextKey = "ui_download_tip_";
    static constexpr int MaxTip = 10;

    Ref<Label> Version;
    Ref<GameObject> FileCheckWindow;
    Ref<GameObject> ProgressWindow;
    Ref<UIProgressBarBase> ProgressBar;
    Ref<Label> ProgressRate;
    Ref<Label> DownloadSpeed; // the megabytes so far, and in all
    Ref<Image> ProfileImage;
    Ref<Label> Tip;

    static String GetURL();

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnFirstFrame() override;

private:
    /// The player sees the number.
    enum class Failure { ListFetch = 2, NoList = 3, FileFetch = 4, Write = 7, Unpack = 8 };

    void ShowProfile(int index);
    Task ShowNextTip();

    void OnServerAnswer(const Any& packet);
    Task LoadAssetInfo();
    void ChooseQuality(Data_Asset::Type_Quality quality);

    /// With `popup`, the player is asked first.
    Task DownloadReady(bool popup);
    Task CheckDownloadFiles(Ref<DownloadContentsInfo> contentsInfo);
    void AskToDownload();

    void StartLoadAsset();
    Task LoadAsset();

    /// False after an error, which has been shown.
    bool Install(const Ref<Data_Asset>& entry, const Bytes& archive);
    void UpdateProgress(int index, float progress);
    void UpdateDownloadSpeedCheck(int64_t currentDownloadSize);

    void MoveIntro();

    /// Tries a fetch again while there are retries left. Else it shows a dialog, which quits.
    void ShowErrorMessage(Failure index, const String& error);

    Data_Asset::Type_Quality _assetQuality = Data_Asset::Type_Quality::Low;
    bool _contentsCheck = false; // the server's settings have come
    int _downloadFailedCount = 0;

    Ref<DownloadContentsInfo> _lowContentsInfo;
    Ref<DownloadContentsInfo> _highContentsInfo; // none if the server has none
    Ref<DownloadContentsInfo> _contentsInfo;     // the one to install
    Ref<DownloadContentsInfo> _oldContentsInfo;  // the one installed last

    List<Ref<Data_Asset>> _downloadFiles;
    bool _downloadStart = false;
    int _downloadIndex = 0;      // the files that are done
    int64_t _downloadedSize = 0; // their bytes
    float _downloadSizeF = 1;    // the megabytes of all

    int _currentProfileIndex = 0;
    int _tipNumber = 0;
    TaskHandle _tipTimer;
};
