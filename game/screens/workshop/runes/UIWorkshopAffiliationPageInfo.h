#pragma once

#include "engine/scene/Template.h"
#include "game/tables/Type_Affiliation.h"
#include "game/ui/base/UIBase.h"

class Data_Affiliation;
class Data_Affiliation_Rune;
class Image;
class Label;
class Sprite;
class UIProgressBarBase;
class UIWorkshopAffiliationRune;

/// One page of an affiliation's runes, with how far it is studied and the bonus that it gives.
class UIWorkshopAffiliationPageInfo : public UIBase {
public:
    Ref<Label> AffiliationName;
    Ref<Image> AffiliationIcon;
    Template RuneObject;
    Ref<GameObject> RunePosTransform; // its children are the columns, and theirs the cells
    Ref<Label> PageNumber;
    Ref<Label> UpgardeRate;
    Ref<UIProgressBarBase> UpgardeProgressBar;
    Ref<Label> ResearchCompleted;
    Ref<Label> BonusStatNotice;
    List<Ref<Sprite>> AffiliationIcons;

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    /// On its first page that is not complete.
    void SetAffiliation(Type_Affiliation affiliation);
    void TurnPage(int step);

    /// False for the page that is shown already.
    bool SetPage(int page);
    void PlaceRune(const Ref<Data_Affiliation_Rune>& rune);
    void UpdateRateInfo();
    void UpdateBonusStatNotice();
    String DescribeBonus() const;

    List<Ref<UIWorkshopAffiliationRune>> _runes;
    Ref<Data_Affiliation> _currentAffiliationData;
    Ref<Data_Affiliation_Rune> _currentRuneData; // the selected one
    int _currentPage = -1;
};
