#pragma once

#include "game/core/TextManager.h"

/// The player's settings, stored as JSON in the order of these fields. What a stored text lacks keeps the value here.
class Data_Option : public Object {
public:
    enum class Value_LowHigh { Low, Middle, High };
    enum class Value_OnOff { Off, On };
    enum class Value_SavingPower { Off, Sec30, Min1, Min3 };
    enum class Value_Produce { Off, On, Once };
    enum class Value_AI { Balance, Attack, Defence };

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
    String DebugFlag;
};
