#pragma once

#include "game/ui/base/UIBase.h"

class Gacha;
class UICommonGachaCharacterProduction;

namespace Network {
class Packet_Base;
}

/// The gacha's window, which owns a draw from its request on: the production, the reveal, and the reward screen.
class UIGacha : public UIBase {
public:
    enum class Type_Gacha { Single, Multi, Free };

    Ref<Gacha> TestGacha; // the production; without one the reveal begins at once
    Ref<UICommonGachaCharacterProduction> GachaReward;
    Ref<GameObject> UI; // the banners and the buttons, which are hidden meanwhile

    /// Does nothing while another draw is asked for or presented.
    void RequestGacha(int id, Type_Gacha type);
    void ResponseGachaPachet(const List<int>& gacha_hero_ids);
    void SetGachaProduction(const Ref<Gacha>& gacha);

protected:
    void OnDestroyImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void OnAnswer(const Ref<Network::Packet_Base>& packet);
    void OnError(const Ref<Network::Packet_Base>& packet);
    void EndRequest(const Ref<Network::Packet_Base>& packet);

    void Present(const List<int>& ids, bool allNew);
    void Reveal(const List<int>& ids, bool allNew);
    void ShowRewards(const Any& characters);

    // A new character of the top grades is a chance to ask for a review: once a day, and three times in all.
    bool MayAskForReview() const;
    void CountReviewChance();

    bool _isEvaluation = false;
    List<int> _newZovuraris; // of the last answer
    Ref<Network::Packet_Base> _request;
};
