#pragma once

#include "game/player/characters/Data_Affiliation_Rune.h"
#include "game/player/characters/StatMap.h"

namespace Network {
class RuneInfo;
}

/// One player's rune board of one affiliation. Its runes, and each page by its weakest rune, add to the stats of all
/// characters of that affiliation. Pages count from 1.
class Data_Affiliation : public Object {
public:
    using Rune = Data_Affiliation_Rune;

    Type_Affiliation AffiliationType;

    explicit Data_Affiliation(Type_Affiliation affiliationType);

    /// The boards of all affiliations, with the levels of one player's runes.
    static Map<Type_Affiliation, Ref<Data_Affiliation>> CreateBoards(const List<Ref<Network::RuneInfo>>& runes);

    void AddRuneData(const Ref<Table_House>& runeData);

    int MaxPage() const;
    Ref<Rune> GetRune(int id) const;

    /// None for a page that the board does not have.
    List<Ref<Rune>> GetRunes(int page) const;

    /// 1 when every rune of the page is at its last level.
    float GetUpgradeRatePerPage(int page) const;

    /// 10000 for a page without runes.
    int GetMinLevelByPage(int page) const;
    bool CheckNextPageEnable(int page) const;

    /// A bit for each page whose reward has been taken, the lowest for the first.
    void SetRewardedPages(int pages);
    bool CheckRewarded(int checkPage) const;
    bool EnableReward(int checkPage) const;

    /// False when the rune is not on this board.
    bool SetRuneLevel(int id, int level);

    void UpdateStat();
    int GetStat(Type_Attribution attribution) const;

private:
    Map<int, List<Ref<Rune>>> _pageDatas;
    Map<int, Ref<Rune>> _runes;
    Internal::StatMap _stats;
    int _rewardPagesBitValue = 0;
};
