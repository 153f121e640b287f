#pragma once

#include <mutex>

#include "engine/object/Log.h"
#include "game/core/GameTypes.h"

/// The game's log on the device: battles, requests, errors and whatever the engine logs. It grows in memory and goes,
/// enciphered, into a ring of files. Credentials and tokens in JSON are blanked out. Only `CaptureLogThread` may be
/// called off the main thread.
///
/// The first null reference that it hears of stops the game with a dialog.
class LogManager : public Object {
public:
    enum class Tag {
        INFO,
        SKILL,
        CHARACTER,
        CONDITION_READY,
        CONDITION,
        STAT,
        DAMAGE,
        RECOVERY,
        DEAD,
        FEVER,
        TURN,
        CARD_SELECTION,
        LOG,
        WARNING,
        ERROR,
        ASSERT,
        EXCEPTION,
    };

    /// A line of the engine that waits for the main thread.
    struct LogData {
        LogManager::Tag Tag = LogManager::Tag::INFO;
        String Text;
        String Stacktrace;
    };

    static constexpr int MaxLogFile = 5;

    /// The characters beyond which a file is full.
    static constexpr int SaveLength = 256000;

    /// Whether requests to the server are logged.
    static inline bool EnableLog = true;

    static Ref<LogManager> Instance();

    /// Shows on the console too.
    static void LogError(const String& log);
    static void Log(const String& log);
    static void Log_ServerRequest(const String& log);
    static void Log_ServerResponse(const String& log);

    // These keep nothing. They are where a patch can listen in.
    static void LogWarning(const String& log);
    static void Assert(bool condition, const String& log);
    static void EditorLog(const String& log);
    static void Log_ResourceNotFound(const String& log);

    /// The first call goes on with the log of the last run; lines before it are lost. Every call arms the dialog.
    void Init();

    /// Takes in the engine's lines, once a frame.
    void Update();
    void CaptureLogThread(const String& condition, const String& stacktrace, LogLevel type);

    void GameLog(Tag tag, const String& text);
    void GameLog_Skill(const String& characterName, const String& skillName);
    void GameLog_Dead(const String& characterName);
    void GameLog_ConditionBegin(const String& targetCharacterName, const String& conditionName,
                                Type_Condition condition, const String& casterName);
    void GameLog_ConditionEnd(const String& targetCharacterName, const String& conditionName, Type_Condition condition);
    void GameLog_ConditionOverlap(const String& targetCharacterName, const String& conditionName,
                                  Type_Condition condition, int overlapCount);
    void GameLog_Damage_Invincibility(const String& damageCharacterName, const String& attackerCharacterName,
                                      Type_Attack attackType, int damage);
    void GameLog_Damage_Dodge(const String& damageCharacterName, const String& attackerCharacterName,
                              Type_Attack attackType, int damage);
    void GameLog_Damage_Value(const String& damageCharacterName, const String& attackerCharacterName,
                              Type_Attack attackType, int damage, int preHp, int curHp);
    void GameLog_Damage_Shield(const String& damageCharacterName, const String& attackerCharacterName,
                               const String& conditionName, Type_Attack attackType, int damage, int preHp, int curHp);
    void GameLog_Damage_AntiShield(const String& damageCharacterName, const String& attackerCharacterName,
                                   const String& conditionName, const String& defenseConditionName, int preHp,
                                   int curHp);
    void GameLog_Recovery(const String& characterName, const String& casterCharacterName, int value, int preHp,
                          int curHp);

    /// Writes the current file, and goes on in it.
    void Save();

    /// Writes the current file, and moves on to the next.
    void SaveGameLog();

    /// The previous file and the current one, then version, device, user and stage. None before `Init`.
    String GetLog() const;

    /// The end of that, as much as may be sent.
    String GetNetSendLog() const;

    /// The lines of `GetLog`, counted once until `ResetLogLine`.
    int GetLogLine();
    void ResetLogLine();

private:
    void LoadGameLog();
    void Append(Tag tag, const String& text);
    void WriteFile(const String& text);
    List<LogData> TakeThreadLogs();
    void StopWithDialog();

    String _stringBuilder; // none until `Init`
    int _length = 0;       // of that, in characters
    String _oldLog = "";
    int _logIndex = 0;
    int _logLine = 0;
    bool _exception = false; // the dialog has been shown
    bool _init = false;

    std::mutex _threadLogsLock;
    List<LogData> _threadLogs;
};
