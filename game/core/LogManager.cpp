/*
 * Keeps the game's log as text in memory and in a ring of encrypted files, and halts the game
 * behind a dialog on a null reference. Calls from game code go straight through GameLog to Append,
 * while the engine's own lines are queued by CaptureLogThread and taken in by Update. GameLog
 * drops everything while _stringBuilder is none, a state that Init ends. Once the text outgrows
 * SaveLength, SaveGameLog writes it out and moves on to the next file; GetLog joins the previous
 * text and the current one.
 */
#include "game/core/LogManager.h"

#include "engine/device/Device.h"
#include "engine/files/Files.h"
#include "engine/files/Folders.h"
#include "engine/object/Enum.h"
#include "engine/object/RunInstance.h"
#include "engine/text/Format.h"
#include "engine/text/Strings.h"
#include "game/core/Encrypt.h"
#include "game/core/GameDefine.h"
#include "game/core/GameUtil.h"
#include "game/core/SaveManager.h"
#include "game/core/TextManager.h"
#include "game/core/TimeManager.h"
#include "game/core/UIStateInfoManager.h"
#include "game/core/bus/MessageManager.h"
#include "game/core/messages/Msg_Popup.h"
#include "game/core/scenes/InputEventController.h"

namespace {

/// Set while an error that the game's log already holds is handed to the engine's.
thread_local bool echoing = false;

String FileOf(int index) {
    return Files::Join(Folders::GetWritable(), fmt::format("LOG{}.log", index));
}

/// None for a file that is missing or damaged.
String ReadFile(int index) {
    try {
        return Encrypt::AESDecrypt256_Key2(Files::ReadText(FileOf(index)));
    } catch (const Error&) {
        return nullptr;
    }
}

/// The JSON members whose texts would let a reader of the log play as this user.
constexpr std::string_view SecretEndings[] = {"credential\"", "token\"", "password\"", "account_id\""};

/// Where the JSON text that begins at `start` has its closing quote; the end, if it is cut short.
size_t EndOfText(const std::string& json, size_t start) {
    size_t at = start;
    while (at < json.size() && json[at] != '"') at += json[at] == '\\' ? 2 : 1;
    // A backslash as the very last character carries the position one past the end, hence the
    // limit.
    return std::min(at, json.size());
}

// Masks JSON texts by the ending of their member's name: "access_token": "abc" becomes
// "access_token": "***". The closing quote is part of the ending, so "token_count" does not match.
String WithoutSecrets(std::string text) {
    for (const std::string_view name : SecretEndings)
        for (size_t at = text.find(name); at != text.npos; at = text.find(name, at + 1)) {
            const size_t quote = text.find_first_not_of(": ", at + name.size());
            // A number, null or nested object has no opening quote here and is left as it is.
            if (quote == text.npos || text[quote] != '"') continue;
            // The replaced part lies after the name found, so `at` stays valid for the next search
            // although the text changes length.
            text.replace(quote + 1, EndOfText(text, quote + 1) - (quote + 1), "***");
        }
    return text;
}

// The damaged character comes first and the attacker second, the start shared by the entries for
// invincibility, dodge, plain damage and shield.
String Hit(const String& damaged, const String& attacker, Type_Attack attackType, int damage) {
    return Format("{0} {1} > {2}: {3:N0}", damaged, attacker, attackType, damage);
}

/// Time and requests stand still for good, so the game ends as soon as the call has gone out.
Task CallSupportAndQuit() {
    MessageManager::SendMessage(MessageID::Call_Corvane_CSCenter);
    co_await NextFrame();
    GameUtil::ApplicationQuit();
}

} // namespace

Ref<LogManager> LogManager::Instance() {
    return RunInstance<LogManager>();
}

void LogManager::LogError(const String& log) {
    Instance()->GameLog(Tag::ERROR, log);
    // Without the flag CaptureLogThread would queue this line and the log would hold the error
    // twice. It is set for this thread alone, so capture on other threads goes on.
    echoing = true;
    ::Log::Write(LogLevel::Error, WithoutSecrets(log));
    echoing = false;
}

void LogManager::Log(const String& log) {
    Instance()->GameLog(Tag::LOG, log);
}

void LogManager::Log_ServerRequest(const String& log) {
    if (EnableLog) Log(log);
}

// Responses are logged regardless of EnableLog, which holds back requests only.
void LogManager::Log_ServerResponse(const String& log) {
    Log(log);
}

// Warnings stay out of the game's log, as CaptureLogThread also leaves out those of the engine.
void LogManager::LogWarning(const String&) {}

void LogManager::Assert(bool, const String&) {}

void LogManager::EditorLog(const String&) {}

void LogManager::Log_ResourceNotFound(const String&) {}

// May be called again: a later call only clears _exception, which lets Update work again, and does
// not add a second listener.
void LogManager::Init() {
    _exception = false;
    if (_init) return;
    // Empty is not the same as none. From here on GameLog accepts lines, which LoadGameLog needs
    // for its version entry.
    _stringBuilder = "";
    ::Log::AddListener(
        {this, [this](const LogLine& line) { CaptureLogThread(line.text, line.stackText, line.level); }});
    LoadGameLog();
    _init = true;
}

// Continues the file of the last run if it can be read, and otherwise starts a text with the
// version entry. The length is set by hand only for a text read back, since GameLog counts what it
// appends.
void LogManager::LoadGameLog() {
    _logIndex = SaveManager::GetInt(SaveManager::Key::LogIndex, 0);
    if (const String current = ReadFile(_logIndex); current.IsNone()) {
        GameLog(Tag::INFO, "Ver:" + GameDefine::Version + " SERVER:" + GameDefine::Server_Version);
    } else {
        _stringBuilder = current;
        _length = current.Length();
    }
    // The files form a ring, so the one before index 0 is MaxLogFile - 1.
    if (const String previous = ReadFile(_logIndex > 0 ? _logIndex - 1 : MaxLogFile - 1); !previous.IsNone())
        _oldLog = previous;
}

// Only queues the line under the lock and leaves GameLog to Update, so the text and the dialog are
// not touched from the thread that logged.
void LogManager::CaptureLogThread(const String& condition, const String& stacktrace, LogLevel type) {
    if (echoing || type == LogLevel::Warning || type == LogLevel::Assert) return;
    const Tag tag = type == LogLevel::Error ? Tag::ERROR : type == LogLevel::Exception ? Tag::EXCEPTION : Tag::LOG;
    // Line breaks are removed from the stack trace so that it adds no lines to the entry.
    const LogData line{tag, condition, Strings::Replace(stacktrace, "\n", "")};
    const std::lock_guard lock(_threadLogsLock);
    _threadLogs.Add(line);
}

// Swaps the whole queue out under the lock. Null for an empty queue is what ends the loop in
// Update.
List<LogManager::LogData> LogManager::TakeThreadLogs() {
    const std::lock_guard lock(_threadLogsLock);
    return _threadLogs.IsEmpty() ? nullptr : std::exchange(_threadLogs, {});
}

// Lines queued while a batch is being handled are picked up by the next round of the loop. After
// the dialog has opened, later calls return at once and captured lines stay in the queue.
void LogManager::Update() {
    if (_exception) return;
    // The lock is not held while lines are taken in: the dialog's handlers may log, and so may other threads.
    while (const List<LogData> lines = TakeThreadLogs())
        for (const LogData& line : lines)
            GameLog(line.Tag, line.Stacktrace.IsEmpty() ? line.Text : line.Text + "\tStacktrace:" + line.Stacktrace);
}

// The entry is appended before the dialog opens, so the log already holds the exception when the
// player is asked. The size is checked last, which means a text may exceed SaveLength by its final
// entry.
void LogManager::GameLog(Tag tag, const String& text) {
    if (_stringBuilder.IsNone()) return;
    Append(tag, text);
    if (tag == Tag::EXCEPTION && !_exception && Strings::Contains(text, "NullReference")) StopWithDialog();
    if (_length > SaveLength) SaveGameLog();
}

// The time is taken here, so a line captured from the engine bears the moment Update took it in,
// not the moment it was written.
void LogManager::Append(Tag tag, const String& text) {
    const String line = fmt::format("{}\t{}\t{}\n", TimeManager::GetFullString(), EnumName(tag), WithoutSecrets(text));
    _stringBuilder += line;
    _length += line.Length();
}

void LogManager::StopWithDialog() {
    // Set before any message goes out, so an exception logged by a handler cannot open a second
    // dialog.
    _exception = true;
    Guarded([] { MessageManager::SendMessageImmediate(MessageID::Event_Exception_NullReferenceException); });
    InputEventController::ClearWayForLastDialog();
    TimeManager::Lock();

    const auto popup = New<Msg_Popup>();
    popup->Title = TextManager::GetText("ui_warning");
    popup->Text = TextManager::GetText("ui_game_error");
    popup->YesText = TextManager::GetText("ui_error_cs");
    popup->NoText = TextManager::GetText("ui_ok");
    // Both answers end the game; yes contacts support first.
    popup->CallBack = {this, [](bool yes, int) {
                           if (yes) Tasks::Run(CallSupportAndQuit());
                           else GameUtil::ApplicationQuit();
                       }};
    MessageManager::SendMessageImmediate(MessageID::Call_Popup_ShowDialog_YesNo, popup);
}

void LogManager::GameLog_Skill(const String& characterName, const String& skillName) {
    GameLog(Tag::SKILL, characterName + " " + skillName);
}

void LogManager::GameLog_Dead(const String& characterName) {
    GameLog(Tag::DEAD, characterName + " [죽음]");
}

void LogManager::GameLog_ConditionBegin(const String& targetCharacterName, const String& conditionName,
                                        Type_Condition condition, const String& casterName) {
    // The Korean marks tell the condition entries apart under their common tag: [시작] is a start,
    // [종료] an end and [중복] an overlap with its count.
    GameLog(Tag::CONDITION,
            Format("{0} [시작] {1} > {2} - {3}", targetCharacterName, casterName, conditionName, condition));
}

void LogManager::GameLog_ConditionEnd(const String& targetCharacterName, const String& conditionName,
                                      Type_Condition condition) {
    GameLog(Tag::CONDITION, Format("{0} [종료] {1} - {2}", targetCharacterName, conditionName, condition));
}

void LogManager::GameLog_ConditionOverlap(const String& targetCharacterName, const String& conditionName,
                                          Type_Condition condition, int overlapCount) {
    GameLog(Tag::CONDITION,
            Format("{0} [중복] {1} - {2} [{3:N0}]", targetCharacterName, conditionName, condition, overlapCount));
}

void LogManager::GameLog_Damage_Invincibility(const String& damageCharacterName, const String& attackerCharacterName,
                                              Type_Attack attackType, int damage) {
    // [무적] means invincible; the entry gives the amount of the hit but no health before and after.
    GameLog(Tag::DAMAGE, Hit(damageCharacterName, attackerCharacterName, attackType, damage) + " [무적]");
}

void LogManager::GameLog_Damage_Dodge(const String& damageCharacterName, const String& attackerCharacterName,
                                      Type_Attack attackType, int damage) {
    GameLog(Tag::DAMAGE, Hit(damageCharacterName, attackerCharacterName, attackType, damage) + " [Dodge]");
}

void LogManager::GameLog_Damage_Value(const String& damageCharacterName, const String& attackerCharacterName,
                                      Type_Attack attackType, int damage, int preHp, int curHp) {
    const String hit = Hit(damageCharacterName, attackerCharacterName, attackType, damage);
    // 체력 is health, shown before and after the hit.
    GameLog(Tag::DAMAGE, Format("{0} /체력: {1:N0} -> {2:N0}", hit, preHp, curHp));
}

void LogManager::GameLog_Damage_Shield(const String& damageCharacterName, const String& attackerCharacterName,
                                       const String& conditionName, Type_Attack attackType, int damage, int preHp,
                                       int curHp) {
    const String hit = Hit(damageCharacterName, attackerCharacterName, attackType, damage);
    GameLog(Tag::DAMAGE, Format("{0} {1}: {2:N0} -> {3:N0}", hit, conditionName, preHp, curHp));
}

void LogManager::GameLog_Damage_AntiShield(const String& damageCharacterName, const String& attackerCharacterName,
                                           const String& conditionName, const String& defenseConditionName, int preHp,
                                           int curHp) {
    // The defending condition is printed before conditionName, the reverse of the parameter order.
    GameLog(Tag::DAMAGE, Format("{0} {1} > {2} {3}: {4} -> {5}", damageCharacterName, attackerCharacterName,
                                defenseConditionName, conditionName, preHp, curHp));
}

void LogManager::GameLog_Recovery(const String& characterName, const String& casterCharacterName, int value, int preHp,
                                  int curHp) {
    GameLog(Tag::RECOVERY, Format("{0} {1} > {2:N0} /체력: {3:N0} -> {4:N0}", characterName, casterCharacterName, value,
                                  preHp, curHp));
}

// Writes the current text without moving to another file, so a later save overwrites the same file
// with the longer text.
void LogManager::Save() {
    if (!_stringBuilder.IsNone()) WriteFile(_stringBuilder);
}

void LogManager::SaveGameLog() {
    if (_stringBuilder.IsNone()) return;
    // The text is moved out before writing, so an error entry from WriteFile lands in the new text
    // and is kept for the next file.
    _oldLog = std::exchange(_stringBuilder, "");
    _length = 0;
    WriteFile(_oldLog);
    // Moves on only after the write, which uses the old index. With a MaxLogFile of 3 the index
    // goes 0, 1, 2 and back to 0.
    _logIndex = _logIndex + 1 < MaxLogFile ? _logIndex + 1 : 0;
    SaveManager::SetInt(SaveManager::Key::LogIndex, _logIndex);
}

void LogManager::WriteFile(const String& text) {
    try {
        Files::WriteText(FileOf(_logIndex), Encrypt::AESEncrypt256_Key2(text));
    } catch (const Error& error) {
        // Uses Append and not GameLog, because the size check there could start another save from
        // within a failed one.
        Append(Tag::ERROR, error.ToString());
    }
}

// Puts the older text first, then the current one, the version, device and user, and the stage if
// one is set. None while there is no log.
String LogManager::GetLog() const {
    if (_stringBuilder.IsNone()) return nullptr;
    const String log =
        fmt::format("{}{}\n{}_{}\n{}\n{}\n{}", _oldLog, _stringBuilder, GameDefine::Version, GameDefine::Server_Version,
                    EnumName(Device::GetKind()), Device::GetModel(), SaveManager::GetString(SaveManager::Key::UserID));
    const Any stage = UIStateInfoManager::GetInfo(UIStateInfoManager::Key::Log_StageInfo);
    return stage ? log + "\n" + stage.ToString() : log;
}

String LogManager::GetNetSendLog() const {
    const String log = GetLog();
    const int excess = log.Length() - GameDefine::Net_MaxLogSize;
    // Cuts from the front, so the newest entries and the closing details survive. With a limit of
    // 10, a log of 13 characters loses its first 3.
    return excess > 0 ? Strings::Substring(log, excess) : log;
}

// Counts once and keeps the result until ResetLogLine. A count is at least 1, line breaks plus
// one, so 0 can mean not yet counted.
int LogManager::GetLogLine() {
    if (_logLine == 0 && !_stringBuilder.IsNone())
        _logLine = static_cast<int>(std::ranges::count(GetLog().Str(), '\n')) + 1;
    return _logLine;
}

void LogManager::ResetLogLine() {
    _logLine = 0;
}
