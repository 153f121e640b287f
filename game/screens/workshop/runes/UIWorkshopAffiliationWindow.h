#pragma once

#include "game/tables/Type_Affiliation.h"
#include "game/ui/base/PendingRequest.h"
#include "game/ui/base/UIBase.h"

class Data_Affiliation_Rune;

namespace Network {
class Packet_HouseRunes;
}

/// The controller of the rune research: it follows what is chosen, and sends studies and the claims of page rewards.
class UIWorkshopAffiliationWindow : public UIBase {
public:
    /// The request for one study. Notes the rune for the report of its answer.
    static Ref<Network::Packet_HouseRunes> MakeStudyPacket(const Ref<Data_Affiliation_Rune>& rune);

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void Study();

    void OpenAutoStudy();
    void ClaimPageReward();

    Type_Affiliation _currentAffilation = Type_Affiliation::None;
    Ref<Data_Affiliation_Rune> _currentRune;
    bool _autoStudy = false;
    int _currentPage = 0;
    Ref<PendingRequest> _request = New<PendingRequest>();
};
