/*
 * Turns table rows and player data into the names, backgrounds and figures of the world's screens.
 * The functions keep no state, and `ShowLeader` draws through `ShowCharacterFigure`, so a missing
 * leader and a missing character empty the widget in the same way.
 */
#include "game/screens/world/WorldViews.h"

#include "engine/text/Format.h"
#include "engine/ui/Label.h"
#include "game/content/ResourceLoad.h"
#include "game/core/GameDefine.h"
#include "game/core/TextManager.h"
#include "game/player/characters/Data_Character_Zovurari.h"
#include "game/player/teams/Data_Team_Zovurari.h"
#include "game/tables/StageTables.h"
#include "game/ui/figures/UICommonSDImage.h"

String NumberedWorldName(const Ref<Table_World>& world) {
    return Format("{0}. {1}", world->id, TextManager::GetText(world->local_name));
}

Ref<Sprite> GetWorldBackground(int worldID) {
    if (worldID == GameDefine::WorldID_Halloween)
        return ResourceLoad::GetUIResourceImage("stage_lobby_bg_2020halloween");
    // The id is padded to two digits: world 3 gives "stage_lobby_bg_world_03", world 12 ends in
    // "_12".
    return ResourceLoad::GetUIResourceImage(Format("stage_lobby_bg_world_{0:D2}", worldID));
}

void ShowCharacterFigure(const Ref<UICommonSDImage>& figure, const Ref<Data_Character>& character,
                         const String& animation, bool loop, int index) {
    // Removed and not just skipped, or the figure of the character shown before would remain.
    if (!character) return figure->RemoveSDCharacter();
    figure->SetSDCharacter(index, character->SDResourceName(), character->SDSubResourceName1(),
                           character->SDSubResourceName2());
    // Comes after the figure is set, as it is that figure which plays it.
    figure->SetAnimation(animation, loop);
}

void ShowLeader(const Ref<Data_Team_Zovurari>& team, const Ref<UICommonSDImage>& figure, const Ref<Label>& level,
                const Ref<Label>& name) {
    // No team and a team without a leader are treated alike: an empty figure, a dash for the level
    // and the text of an empty slot.
    const Ref<Data_Character_Zovurari> leader = team ? team->Leader() : nullptr;
    ShowCharacterFigure(figure, leader, "Idle");
    level->SetText(leader ? FormatValue(leader->Level) : "-");
    name->SetText(leader ? leader->Name() : TextManager::GetText("team_slot_empty"));
}
