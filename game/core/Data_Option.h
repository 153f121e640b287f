#pragma once

#include "engine/object/Any.h"
#include "game/core/TextManager.h"

/// Which of the skills' cut-ins are skipped: none, all, or those already seen today.
enum class Value_Produce { Off, On, Once };

/// The player's settings, stored as JSON in the order of these fields. What a stored text lacks keeps the value here.
class Data_Option : public Object {
public:
    enum class Value_LowHigh { Low, Middle, High };
    enum class Value_OnOff { Off, On };
    enum class Value_SavingPower { Off, Sec30, Min1, Min3 };
    enum class Value_AI { Balance, Attack, Defence };
    using Value_Produce = ::Value_Produce;

    /// How a widget names the field that it shows.
    enum class OptionID {
        PlaySpeed,
        ResoulutionQuality,
        SavingPower,
        ProduceSkip,
        AI,
        Volume_BGM,
        Volume_EffectSE,
        Volume_Voice,
        Mute_BGM,
        Mute_EffectSE,
        Mute_Voice,
        DownloadVoid,
        ConnectGoogle,
        ConnectFaceBook,
        Notice,
        ZovurariRecruit,
        MovePower,
        FinishRepeat,
        SearchComplete,
        RandomShop,
        SystemAlarm,
        AssetQuality,
        Language,
    };

    Value_LowHigh PlaySpeed = Value_LowHigh::Low; // the frame rate
    Value_LowHigh ResoulutionQuality = Value_LowHigh::Middle;
    Value_SavingPower SavingPower = Value_SavingPower::Off; // idle time before the sleep screen
    Value_Produce ProduceSkip = Value_Produce::Off;         // of the skills' cut-ins
    Value_AI AI = Value_AI::Balance;

    float Volume_BGM = 1;
    bool Mute_BGM = false;
    float Volume_EffectSE = 1;
    bool Mute_EffectSE = false;
    float Volume_Voice = 1;
    bool Mute_Voice = false;

    bool IsDownloadVoice = false;
    bool IsConnectGoogle = false;
    bool IsConnectFaceBook = false;

    // What the player wants to be told of.
    Value_OnOff Notice = Value_OnOff::Off;
    Value_OnOff ZovurariRecruit = Value_OnOff::Off;
    Value_OnOff MovePower = Value_OnOff::Off;    // full stamina
    Value_OnOff FinishRepeat = Value_OnOff::Off; // the end of repeated battles, by vibration
    Value_OnOff SearchComplete = Value_OnOff::Off;
    Value_OnOff RandomShop = Value_OnOff::Off;
    Value_OnOff SystemAlarm = Value_OnOff::Off;

    Value_LowHigh AssetQuality = Value_LowHigh::Low;
    TextManager::Language Language = TextManager::Language::None;
    String DebugFlag; // a developer writes it into the stored text

    /// With the field's own type. None for an unknown id.
    Any GetOptionValue(OptionID id) const;

    /// An unknown id changes nothing. Throws `InvalidCast` for a value that does not fit the field.
    void SetOptionValue(OptionID id, const Any& value);

    TextManager::Language GetLanguage() const;
    void SetLanguage(TextManager::Language language);

    // What the battle test tool calls the fields.
    String _textOptionPlaySpeed() const;
    String _textOptionResoulutionQuality() const;
    String _textOptionSavingPower() const;
    String _textOptionProduceSkip() const;
    String _textOptionVolumeBGM() const;
    String _textOptionMuteBGM() const;
    String _textOptionVolumeEffectSE() const;
    String _textOptionMuteEffectSE() const;
    String _textOptionVolumeVoice() const;
    String _textOptionMuteVoice() const;
    String _textOptionLanguage() const;
};
