/*
 * Turns the weights of a gacha's table rows into percentages by grade and by character. Both
 * messages lead to Show, which joins the rows with their characters, sorts them and hands the same
 * list to ShowGrades and ShowCharacters. Both divide by the sum of that list, so a row filtered
 * out beforehand raises the shares of the rest. The grade lines are existing objects that are
 * switched on or off, while a slot is created for each character.
 */
#include "game/screens/gacha/UIGachaPercentage.h"

#include "engine/text/Format.h"
#include "engine/ui/Label.h"
#include "game/core/TextManager.h"
#include "game/tables/CharacterTables.h"
#include "game/tables/GachaTables.h"
#include "game/tables/Table_Manager.h"

namespace {

using Rates = List<Ref<UIGachaPercentage::RateInfo>>;
using RateRow = Table_Gacha_step_sorvel_rate;

// The index is the grade minus 1, so grade 1 is N and grade 5 is UR.
constexpr const char* GradeWords[] = {"N", "R", "SR", "SSR", "UR"};
constexpr int HighestGrade = std::size(GradeWords);

/// Rounded to four places first, so that the error of a float does not decide a half.
String ToPercentText(float share) {
    // A share of 0.01125 may become 1.1249999 as a float product; this makes it 1.125 again before
    // two places are kept.
    return FormatValue(std::nearbyint(double(share * 100) * 10'000) / 10'000, "F2") + "%";
}

float SumOf(const Rates& rates) {
    float sum = 0;
    for (const auto& rate : rates) sum += float(rate->Rate);
    return sum;
}

} // namespace

void UIGachaPercentage_Grade::SetGradePercent(const String& grade, float value) {
    TMP_Grade->SetText(grade);
    TMP_Percent->SetText(ToPercentText(value));
}

void UIGachaPercentage_Slot::SetInfo(const String& key, float value, bool pickup) {
    for (const Ref<Label>& name : Names) name->SetText(key);
    for (const Ref<Label>& percent : Percents) percent->SetText(ToPercentText(value));
    Pickup->SetActive(pickup);
}

void UIGachaPercentage::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener({MessageID::Evnet_Gacha_Percentage, MessageID::Evnet_Gacha_Percentage_CustomGacha});
}

void UIGachaPercentage::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    if (msgID == MessageID::Evnet_Gacha_Percentage) SetGachaPercentage(data.To<int>());
    if (msgID == MessageID::Evnet_Gacha_Percentage_CustomGacha)
        SetCustomGachaPercentage(data.To<Table_Gacha_custom_group>());
}

void UIGachaPercentage::SetGachaPercentage(int id) {
    Show(Table_Manager::Instance()->GetDataList(&RateRow::id, id));
}

void UIGachaPercentage::SetCustomGachaPercentage(const Ref<Table_Gacha_custom_group>& group) {
    if (!Table_Manager::Instance()->GetData<Table_Gacha_basic>(group->id)) return;
    Show(Table_Manager::Instance()->GetDataList(&RateRow::id, group->id).FindAll([&](const Ref<RateRow>& row) {
        // Rows with custom_group 0 belong to every group. For group 2 the rows of 0 and 2 stay,
        // and those of 1 and 3 go.
        return row->custom_group == 0 || row->custom_group == group->group;
    }));
}

void UIGachaPercentage::Show(const List<Ref<RateRow>>& rows) {
    Rates rates;
    for (const Ref<RateRow>& row : rows) {
        const auto rate = New<RateInfo>();
        rate->Sorvel = Table_Manager::Instance()->GetData<Table_Character>(row->sorvel_id);
        rate->Rate = row->sorvel_rate;
        rate->Recommend = row->recommend != 0;
        // A row without a character takes its weight with it, so the remaining shares still add up
        // to 1. The sort and both lists below rely on Sorvel not being null.
        if (rate->Sorvel) rates.Add(rate);
    }
    rates.Sort([](const auto& one, const auto& other) {
        // Both parts descend, and the grade decides first: grade 5 with weight 1 stands before
        // grade 4 with weight 90.
        return std::pair(one->Sorvel->grade, one->Rate) > std::pair(other->Sorvel->grade, other->Rate);
    });
    ShowGrades(rates);
    ShowCharacters(rates);
}

void UIGachaPercentage::ShowGrades(const Rates& rates) {
    for (int line = 0; line < std::min(Grades.Count(), HighestGrade - 1); ++line) {
        const int grade = HighestGrade - line;
        const float sum = SumOf(rates.FindAll([grade](const auto& rate) { return rate->Sorvel->grade == grade; }));
        Grades[line]->GetGameObject()->SetActive(sum > 0);
        // A grade without weight has its line hidden and is not divided. Weights of 30 in the
        // grade and 1000 in all give 0.03, shown as 3.00%.
        if (sum > 0)
            Grades[line]->SetGradePercent(GradeWords[grade - 1] + TextManager::GetText("ui_grade2"),
                                          sum / SumOf(rates));
    }
}

void UIGachaPercentage::ShowCharacters(const Rates& rates) {
    const float total = SumOf(rates);
    for (const Ref<RateInfo>& rate : rates) {
        const int grade = rate->Sorvel->grade;
        // A grade outside 1 to 5 gets no prefix, which also keeps the index within GradeWords.
        const String prefix = grade >= 1 && grade <= HighestGrade ? String(GradeWords[grade - 1]) + " " : "";
        // If all weights are 0, each share is given as 0 instead of being divided by zero.
        Instantiate<UIGachaPercentage_Slot>(Slot, Items->GetGameObject())
            ->SetInfo(prefix + TextManager::GetText(rate->Sorvel->name), total == 0 ? 0 : float(rate->Rate) / total,
                      rate->Recommend);
    }
}
