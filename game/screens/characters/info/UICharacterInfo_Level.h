#pragma once

#include "game/screens/characters/CharacterView.h"

class Label;
class ObjectSpawnPool;
class Table_Item;
class UIProgressBarBase;

/// The page on which potions are fed. Each one takes effect on the device while the finger is down; the server hears of
/// them all in one request when it lifts.
class UICharacterInfo_Level : public CharacterView {
public:
    static constexpr float FxDuation = 2;

    Ref<Label> Level;
    Ref<Label> ExpRateValue;
    Ref<UIProgressBarBase> ExpRateBar;
    Ref<ObjectSpawnPool> PotionFxPool;

    /// Feeds one on the device.
    void ReadyLevelUp(const Ref<Table_Item>& itemData);
    /// Sends what has been fed.
    void RequestLevelUp();

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnCharacter() override;
    void UpdateInfo() override;

private:
    void OnFed();
    void CelebrateLevel();

    // What has been fed and not yet sent.
    int _fedCharacterID = 0;
    Ref<Table_Item> _selectionItem;
    int _itmeCount = 0;

    int _preLevel = 0; // before the latest potion
    bool _levelUpRequest = false;
};
