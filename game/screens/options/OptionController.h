#pragma once

#include "game/core/Data_Option.h"
#include "game/core/bus/MessageListener.h"

/// Owns the player's options: loads them, applies them to the device, stores and announces them. To change one, edit
/// the record of `Event_Option_Data` and hand it back with `Call_Option_Set`.
class OptionController : public MessageListener {
public:
    struct OptionValue {
        Data_Option::OptionID ID = Data_Option::OptionID::PlaySpeed;
        Any Value;
    };

    /// Empty without a controller or a flag.
    static String GetDebugFlag();
    static bool IsDebugFast();

    /// What a player starts with on a device whose system describes itself so.
    static Ref<Data_Option> MakeFirstOptions(const String& operatingSystem);

protected:
    void AwakeImpl() override;
    void OnDestroyImpl() override;
    void OnFirstFrame() override;
    void OnFrame() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void Load();
    void Save();
    void Apply();
    void ApplyResolution();
    void EnterSleepMode();
    void Announce();

    static inline Weak<OptionController> instance;

    Ref<Data_Option> _dataOption; // none until the first frame
    String _userID;               // whose record that is
    int _originScreenSize_Width = 0;
    int _originScreenSize_Height = 0;
};
