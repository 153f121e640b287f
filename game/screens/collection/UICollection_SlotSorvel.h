#pragma once

#include "game/core/bus/MessageListener.h"
#include "game/ui/base/PendingRequest.h"

class Button;
class Data_Character_Zovurari;
class Label;
class Table_Character;
class UICommonCharacterSlot;
class UIProgressBarBase;

/// One character of the album, owned or not, with what can be claimed for it.
class UICollection_SlotSorvel : public MessageListener {
public:
    class SorvelInfo : public Object {
    public:
        Ref<Data_Character_Zovurari> ValData; // none if the player has not even a piece of it
        Ref<Table_Character> ValTable;

        bool IsOwned() const;

        /// The player's record, or else one of the row alone.
        Ref<Data_Character_Zovurari> GetCharacter() const;
    };

    Ref<Label> TMP_Name;
    Ref<Label> TMP_PieceCount;
    Ref<Label> TMP_Avatar;
    Ref<UICommonCharacterSlot> Slot;
    Ref<UIProgressBarBase> ProgressBar;
    Ref<Button> Button_Info;
    Ref<Button> Button_Reward;
    Ref<Button> Button_GetSorvel;
    Ref<GameObject> Reward;    // that for the last awakening waits
    Ref<GameObject> GetSorvel; // there are pieces enough
    Ref<GameObject> Mark;      // the reward has been taken
    Ref<GameObject> Enable;    // covers a character that is not owned
    Ref<GameObject> New;

    void Set(const Ref<SorvelInfo>& info);

    void OnClickInfo();
    void OnClickReward();
    void OnClickGetSorvel();

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    static constexpr int _maxAwaken = 5;

    void UpdateNew();
    void Claim(const Ref<Network::Packet_Base>& packet);

    Ref<SorvelInfo> _data;
    Ref<PendingRequest> _claim = ::New<PendingRequest>();
};
