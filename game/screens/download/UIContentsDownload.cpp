/*
 * Takes the player from the server's settings to the title: fetches the content lists, works out
 * which files are outdated or absent, downloads and unpacks them one at a time, then loads the
 * bundles and opens the intro. The work is a chain of tasks, from OnServerAnswer through
 * LoadAssetInfo, DownloadReady and LoadAsset to MoveIntro, which may pause for the player's
 * answer. The chosen list reaches DownloadReady through SaveManager, still encrypted, and
 * _downloadFiles is the queue that LoadAsset empties. A failed fetch re-enters the chain through
 * ShowErrorMessage, so the progress that must survive a retry is kept in fields.
 */
#include "game/screens/download/UIContentsDownload.h"

#include "engine/draw/Sprite.h"
#include "engine/files/Folders.h"
#include "engine/files/Zip.h"
#include "engine/math/Numbers.h"
#include "engine/math/Random.h"
#include "engine/net/HttpRequest.h"
#include "engine/text/Format.h"
#include "engine/text/Strings.h"
#include "engine/types/Json.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/content/AssetBundleManager.h"
#include "game/content/DataManager_CharacterFx.h"
#include "game/content/ResourceLoad.h"
#include "game/content/audio/Audio.h"
#include "game/core/Encrypt.h"
#include "game/core/GameDefine.h"
#include "game/core/GameUtil.h"
#include "game/core/LogManager.h"
#include "game/core/SaveManager.h"
#include "game/core/Settings.h"
#include "game/core/TextManager.h"
#include "game/core/UIStateInfoManager.h"
#include "game/net/NetworkController.h"
#include "game/net/packets/ServerPackets.h"
#include "game/player/analytics/GameAnalyticsManager.h"
#include "game/screens/story/StoryManager.h"
#include "game/tables/Table_Manager.h"
#include "game/ui/controls/UIProgressBarBase.h"
#include "game/ui/dialogs/Dialogs.h"
#include "game/ui/stack/OpenScreen.h"
#include "game/ui/stack/WindowUIName.h"

namespace {

using Key = SaveManager::Key;

constexpr float BytesPerMegabyte = 1024 * 1024;

constexpr const char* ProfileFileNames[] = {
    "Profile_Erica",        "Profile_lustrelagnes", "Profile_LustrelCorla", "Profile_LustrelSelka",
    "Profile_lustrelnilla", "Profile_lustreldessa", "Profile_lustrelsonia", "Profile_lustrelmirra",
    "Profile_jorinde",      "Profile_Lenna",
};
constexpr int ProfileCount = std::ssize(ProfileFileNames);

// One scratch file is enough, since LoadAsset handles one entry at a time and Install writes,
// unpacks and deletes the archive before the next.
String TempPath() {
    return Files::Join(Folders::GetWritable(), "temp.bin");
}

/// None for a name that leads out of the writable folder.
String PathOf(const String& name, Data_Asset::Type_Asset type) {
    return Files::JoinInside(Folders::GetWritable(), type == Data_Asset::Type_Asset::Video ? name + ".mp4" : name);
}

// The entry's file under its name as listed, with any quality marker still in it; InstalledPathOf
// drops the marker.
String UnpackedPathOf(const Ref<Data_Asset>& entry) {
    return PathOf(entry->BundleName, entry->AssetType);
}

/// A file of high quality takes the place of the normal one.
String InstalledPathOf(const Ref<Data_Asset>& entry) {
    return PathOf(Strings::Replace(entry->BundleName, Data_Asset::Quality_High, ""), entry->AssetType);
}

Callback<void()> Quitting() {
    return {nullptr, GameUtil::ApplicationQuit};
}

/// For a file of high quality. What its archive lacks is left to the next check, which fetches it again.
void TakeNormalFilesPlace(const Ref<Data_Asset>& entry) {
    // For a normal entry both paths are equal and there is nothing to move. For a high one the
    // marker makes them differ, and a file that the archive did not hold is passed over without an
    // error.
    if (UnpackedPathOf(entry) == InstalledPathOf(entry) || !Files::Exists(UnpackedPathOf(entry))) return;
    Files::Move(UnpackedPathOf(entry), InstalledPathOf(entry));
}

} // namespace

Ref<UIContentsDownload::DownloadContentsInfo> UIContentsDownload::DownloadContentsInfo::Read(const String& encrypted) {
    // One bad entry rejects the whole list. Later steps look up, delete and move files at these
    // paths without testing them for None, so a list that passes here must give a path for both
    // names of an entry.
    const auto isUnusable = [](const Ref<Data_Asset>& entry) {
        return !entry || entry->BundleName.IsEmpty() || UnpackedPathOf(entry).IsNone() ||
               InstalledPathOf(entry).IsNone();
    };
    try {
        const auto list = Json::Read<DownloadContentsInfo>(Encrypt::AESDecrypt256(encrypted));
        return list && !list->Infos.Exists(isUnusable) ? list : nullptr;
    } catch (const FormatError&) {
        // Damaged text is an ordinary result: callers turn None into an error, do without the high
        // list, or let the new list stand in for the old one.
        return nullptr;
    }
}

String UIContentsDownload::GetURL() {
    return Settings::ContentRoot();
}

void UIContentsDownload::AwakeImpl() {
    MessageListener::AwakeImpl();
    Version->SetText(NetworkController::GetVersionText());
    ProgressWindow->SetActive(false);
    FileCheckWindow->SetActive(true);
    _assetQuality = Data_Asset::Type_Quality(SaveManager::GetInt(Key::AssetQuality));

    SendMessage(MessageID::Call_InputEvent_BackKey_Lock);
    SendMessage(MessageID::Call_Audio_PlayBGM_Local, Audio::bgm_download);
}

void UIContentsDownload::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener({MessageID::Response_Net_Packet, MessageID::Call_ContentDownload_NextTip,
                 MessageID::Call_ContentDownload_NextProfile, MessageID::Call_ContentDownload_PrevProfile,
                 MessageID::Event_ContentDownload_OnClick_DownloadAssetQuality});
}

void UIContentsDownload::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    switch (msgID) {
    case MessageID::Response_Net_Packet: return OnServerAnswer(data);
    case MessageID::Call_ContentDownload_NextProfile: return ShowProfile(_currentProfileIndex + 1);
    case MessageID::Call_ContentDownload_PrevProfile: return ShowProfile(_currentProfileIndex - 1);
    case MessageID::Call_ContentDownload_NextTip:
        // The timer and the tip button both send this message. Stopping the pending task first
        // keeps a single countdown alive, so a press shows the next tip at once and gives it the
        // full eight seconds.
        _tipTimer.Stop();
        if (IsRunning()) _tipTimer = Start(ShowNextTip());
        return;
    case MessageID::Event_ContentDownload_OnClick_DownloadAssetQuality:
        if (const auto quality = data.As<Data_Asset::Type_Quality>()) ChooseQuality(*quality);
        return;
    default: return;
    }
}

void UIContentsDownload::OnFirstFrame() {
    ShowProfile(Random::Range(0, ProfileCount));
    SendMessageImmediate(MessageID::Call_ContentDownload_NextTip);
    SendMessage(MessageID::Call_TouchFx_Enable);
    // The answer to this request sets the download going, in OnServerAnswer.
    SendMessage(MessageID::Request_Net_Packet, New<Network::Packet_Setting>());
}

void UIContentsDownload::ShowProfile(int index) {
    // Adding the count first keeps the remainder from going negative: from 0, the previous index
    // gives (-1 + 10) % 10 = 9, and from 9 the next gives (10 + 10) % 10 = 0.
    _currentProfileIndex = (index + ProfileCount) % ProfileCount;
    ProfileImage->Sprite = ResourceLoad::GetUIResourceImage(ProfileFileNames[_currentProfileIndex]);
}

Task UIContentsDownload::ShowNextTip() {
    // Counts from 1 to MaxTip and round again: 9 gives 10, and 10 gives 10 % 10 + 1 = 1. The field
    // starts at 0, so tip 1 comes first.
    _tipNumber = _tipNumber % MaxTip + 1;
    Tip->SetText(TextManager::GetText(Format("{0}{1}", TipTextKey, _tipNumber)));
    co_await Seconds(NextTipInterval);
    // Each run shows one tip; this message makes OnMessage start the next run.
    SendMessage(MessageID::Call_ContentDownload_NextTip);
}

// Maintenance and a client that is too old are for the player's controller to tell of. An answer to an earlier
// screen's request may come while this one is still hidden; its own follows.
void UIContentsDownload::OnServerAnswer(const Any& packet) {
    const auto setting = packet.As<Network::Packet_Setting>();
    // The order of the tests matters: the flag is set only by a settings packet that finds the
    // screen running, so an early answer does not use it up. Once it is set, further answers are
    // ignored and cannot start a second chain.
    if (!setting || !IsRunning() || std::exchange(_contentsCheck, true)) return;
    if (setting->Response->IsClosed() || setting->Response->NeedsNewerClient()) return;

    SendMessage(MessageID::Call_InputEvent_BackKey_Lock);
    GameDefine::Instance()->AssetVer = setting->Response->android_asset_ver;
    Start(LoadAssetInfo());
}

Task UIContentsDownload::LoadAssetInfo() {
    co_await Seconds(0.1f);
    LogManager::Log("uri:" + GetURL() + "assets.json");
    const Ref<HttpRequest> low = HttpRequest::Get(GetURL() + "assets.json");
    co_await low;
    if (!low->GetError().IsEmpty()) co_return ShowErrorMessage(Failure::ListFetch, low->GetError());
    _lowContentsInfo = DownloadContentsInfo::Read(low->GetText());
    if (!_lowContentsInfo) co_return ShowErrorMessage(Failure::ListFetch, "The content list is damaged");
    // Saved as received, still encrypted, and only after it could be read. DownloadReady takes the
    // list from here, not from _lowContentsInfo.
    SaveManager::SetString(Key::ContentInfo_normal, low->GetText());
    co_await NextFrame();

    const Ref<HttpRequest> high = HttpRequest::Get(GetURL() + "assets_high.json");
    co_await high;
    // The high list is optional. A failed fetch or damaged text leaves it None without using up a
    // retry, and DownloadReady then falls back to the normal list, even for a player who chose
    // high quality.
    _highContentsInfo = high->GetError().IsEmpty() ? DownloadContentsInfo::Read(high->GetText()) : nullptr;
    if (_highContentsInfo) SaveManager::SetString(Key::ContentInfo_high, high->GetText());
    co_await NextFrame();

    // Neither a chosen quality nor an installed list is on record. Without a high list there is
    // nothing to choose, so even a first start goes on to DownloadReady, which asks before it
    // downloads.
    const bool isFirstStart = !SaveManager::HasKey(Key::AssetQuality) && !SaveManager::HasKey(Key::ContentInfo);
    if (isFirstStart && _highContentsInfo) {
        // The chain pauses here until a button of the popup sends its quality, which OnMessage
        // hands to ChooseQuality.
        co_return OpenPopup(WindowUIName::ContentsDownloadPopup01,
                            {{MessageID::Event_ContentDownload_AssetInfo_Low, _lowContentsInfo},
                             {MessageID::Event_ContentDownload_AssetInfo_High, _highContentsInfo},
                             {MessageID::Call_InputEvent_BackKey_Lock}});
    }

    // The key counts once and is deleted as soon as it is seen. It turns the question off, so this
    // run downloads without asking.
    const bool hasChosenAnew = !isFirstStart && SaveManager::HasKey(Key::AssetQualityChange);
    if (hasChosenAnew) SaveManager::DeleteKey(Key::AssetQualityChange);
    Start(DownloadReady(!hasChosenAnew));
}

void UIContentsDownload::ChooseQuality(Data_Asset::Type_Quality quality) {
    _assetQuality = quality;
    // Saving the quality also ends the first-start state: if the download is broken off, the next
    // start finds this key and does not offer the choice again.
    SaveManager::SetInt(Key::AssetQuality, int(quality));
    Start(DownloadReady(false));
}

Task UIContentsDownload::DownloadReady(bool popup) {
    _downloadedSize = 0;
    co_await Seconds(0.1f);

    // A high list from an earlier run may still be saved, so the test is on the list fetched in
    // this run.
    const bool wantsHigh = _assetQuality == Data_Asset::Type_Quality::High && _highContentsInfo;
    const String chosen = SaveManager::GetString(wantsHigh ? Key::ContentInfo_high : Key::ContentInfo_normal);
    _contentsInfo = DownloadContentsInfo::Read(chosen);
    if (!_contentsInfo) co_return ShowErrorMessage(Failure::NoList, nullptr);
    _oldContentsInfo = DownloadContentsInfo::Read(SaveManager::GetString(Key::ContentInfo));
    // With no readable record of the last installation, both sides of the comparison come from the
    // new list. The checksums then agree, and files already on disk are judged by their length.
    if (!_oldContentsInfo) _oldContentsInfo = _contentsInfo;

    // The new list counts as installed once the outdated files are gone: from then on, what is left to do after an
    // interruption is just what is missing.
    try {
        co_await CheckDownloadFiles(_contentsInfo);
    } catch (const FileError& error) {
        co_return ShowErrorMessage(Failure::Write, error.GetMessage());
    }
    SaveManager::SetString(Key::ContentInfo, chosen);
    FileCheckWindow->SetActive(false);
    if (_downloadFiles.IsEmpty()) co_return MoveIntro();

    int64_t bytes = 0;
    for (const Ref<Data_Asset>& entry : _downloadFiles) bytes += entry->Size;
    // At least 1, so that a small download is not announced as 0MB: 300 KB is about 0.29 MB and
    // becomes 1.
    _downloadSizeF = std::max(bytes / BytesPerMegabyte, 1.0f);
    if (popup) AskToDownload();
    else StartLoadAsset();
}

// Fills _downloadFiles and, while filtering, deletes the outdated files. The list is taken by
// value so that the task holds its own reference across the wait.
Task UIContentsDownload::CheckDownloadFiles(Ref<DownloadContentsInfo> contentsInfo) {
    LogManager::Log("CheckDownloadFiles");
    co_await NextFrame();

    _downloadFiles = contentsInfo->Infos.FindAll([&](const Ref<Data_Asset>& entry) {
        const String path = InstalledPathOf(entry);
        LogManager::Log("  " + path);
        // The search goes by the listed name. Where the names of the two qualities differ, a
        // change of quality finds no match and queues the entry, even if a file already stands at
        // the installed path.
        const auto installed = _oldContentsInfo->Infos.Find(
            [&](const Ref<Data_Asset>& other) { return other->BundleName == entry->BundleName; });
        if (installed && Files::Exists(path)) {
            // CRC32 is compared between the two lists, not computed from the file; of the file
            // itself only the length is measured. A file of 500 bytes is deleted and queued if its
            // entry now has another CRC32 or an OriginSize of 520.
            if (installed->CRC32 == entry->CRC32 && Files::GetLength(path) == entry->OriginSize) return false;
            Files::Delete(path);
        }
        LogManager::Log("  ADD");
        return true;
    });
}

void UIContentsDownload::AskToDownload() {
    const String question =
        Format(TextManager::GetText("ui_contentsdownload_notice1"), Format("{0}MB", ToInt(_downloadSizeF)));
    const String text = Format("{0}\n\n<color=#800000ff><size=16>{1}</size></color>", question,
                               TextManager::GetText("ui_contentsdownload_notice2"));
    ShowYesNoDialog(text, {this, &UIContentsDownload::StartLoadAsset}, Quitting());
}

void UIContentsDownload::StartLoadAsset() {
    // Lets MoveIntro report completion only when a download was started; with nothing to fetch,
    // neither event is sent.
    _downloadStart = true;
    SendMessage(MessageID::Call_Corvane_Event, "start_download_src");
    GameAnalyticsManager::Instance()->ProgressionEvent_Download(ProgressionStatus::Start);
    ProgressWindow->SetActive(true);
    ProgressBar->SetValue(0);
    ProgressRate->SetText("0%");
    // Reset here and not in LoadAsset, because a retry enters LoadAsset again and must keep the
    // count of finished files.
    _downloadIndex = 0;
    Start(LoadAsset());
}

Task UIContentsDownload::LoadAsset() {
    for (co_await NextFrame(); !_downloadFiles.IsEmpty(); co_await NextFrame()) {
        // An entry leaves the head of the queue only after Install succeeds. When a fetch fails,
        // the LoadAsset started by ShowErrorMessage therefore begins with the same file.
        const Ref<Data_Asset> entry = _downloadFiles.First();
        const Ref<HttpRequest> request = HttpRequest::Get(GetURL() + entry->BundleName + ".bin");
        for (; !request->IsDone(); co_await NextFrame()) {
            UpdateProgress(_downloadIndex, request->GetProgress());
            UpdateDownloadSpeedCheck(request->GetReceivedBytes());
        }
        if (!request->GetError().IsEmpty()) co_return ShowErrorMessage(Failure::FileFetch, request->GetError());
        if (!Install(entry, request->GetBytes())) co_return;

        // Added only for an installed file, so the bytes of a broken-off attempt are not counted
        // twice when it is repeated.
        _downloadedSize += request->GetReceivedBytes();
        _downloadFiles.RemoveAt(0);
        ++_downloadIndex;
    }

    ProgressBar->SetValue(1);
    ProgressRate->SetText("100%");
    co_await NextFrame();
    MoveIntro();
}

bool UIContentsDownload::Install(const Ref<Data_Asset>& entry, const Bytes& archive) {
    // Tells the handler which number to show: 7 while the archive is written, 8 from the unpacking
    // on, which includes the move and the deletion of the scratch file.
    Failure step = Failure::Write;
    try {
        Files::WriteBytes(TempPath(), archive);
        step = Failure::Unpack;
        if (!Zip::Unpack(TempPath(), Folders::GetWritable(), entry->OriginSize))
            throw FormatError("A name leads out of its folder");
        TakeNormalFilesPlace(entry);
        Files::Delete(TempPath());
        return true;
    } catch (const Error& error) {
        ShowErrorMessage(step, error.GetMessage());
        return false;
    }
}

// The bar moves in tenths of a file.
void UIContentsDownload::UpdateProgress(int index, float progress) {
    // The total stays the same during a download, since one count rises as the other falls. With 3
    // of 10 files done and the fourth at half, the bar stands at (30 + 5) / 100 = 0.35 and the
    // text reads 35.00%.
    const int fileCount = _downloadIndex + _downloadFiles.Count();
    const float value = float(index * 10 + ToInt(progress * 10)) / float(fileCount * 10);
    ProgressBar->SetValue(value);
    ProgressRate->SetText(Format("{0:F2}%", value * 100));
}

void UIContentsDownload::UpdateDownloadSpeedCheck(int64_t currentDownloadSize) {
    // The cap keeps the text from passing the total if more bytes arrive than the list's sizes add
    // up to.
    const float done = std::min((_downloadedSize + currentDownloadSize) / BytesPerMegabyte, _downloadSizeF);
    DownloadSpeed->SetText(Format(done == 0 ? "0/{1:F2}MB" : "{0:F2}/{1:F2}MB", done, _downloadSizeF));
}

void UIContentsDownload::MoveIntro() {
    if (std::exchange(_downloadStart, false)) {
        SendMessage(MessageID::Call_Corvane_Event, "finish_download_src");
        GameAnalyticsManager::Instance()->ProgressionEvent_Download(ProgressionStatus::Complete);
    }

    const auto bundles = AssetBundleManager::Instance();
    // The order matters: the bundle manager gets the installed list and loads the bundles before
    // the texts, tables, stories and effects are initialized.
    bundles->Init(_contentsInfo->Infos);
    bundles->PreloadAssetBundle("fx");
    bundles->LoadAllAssetBundle();
    TextManager::Instance()->Init_AssetBundle();
    Table_Manager::Instance()->Init_AssetBundle();
    StoryManager::Instance()->Init();
    DataManager_CharacterFx::Instance()->Init();

    SendMessage(MessageID::Call_Audio_Ready);
    SetScreen(WindowUIName::Intro);
    SendMessage(MessageID::Call_Intro_Show);
    // ContentCheckEntry tests this flag, so a later awakening there does not lead back to this
    // screen.
    UIStateInfoManager::SetInfo(UIStateInfoManager::Key::Intro, true);
    Resources::ReleaseUnused();
}

void UIContentsDownload::ShowErrorMessage(Failure index, const String& error) {
    // Disk and archive errors are not tried again. The dialog carries the number, such as [7], and
    // the error's own text.
    if (index == Failure::Write || index == Failure::Unpack)
        return ShowOKDialog(Format("{0} [{1}]\n({2})", TextManager::GetText("ui_game_error"), int(index), error),
                            Quitting());

    if (!error.IsEmpty()) LogManager::LogError(error);
    // The count is not reset by a success, so it covers the screen's whole life: the first five
    // failures each start a retry, and the sixth shows the dialog.
    if (_downloadFailedCount >= CheckDownloadFailedCount)
        return ShowOKDialog(TextManager::GetText("ui_check_network"), Quitting());
    ++_downloadFailedCount;
    // A file failure resumes the queue where it stood. A list failure, including a saved list that
    // cannot be read, fetches the lists again.
    Start(index == Failure::FileFetch ? LoadAsset() : LoadAssetInfo());
}
