import { give, gold, goods, inventory, item, pay } from '../game/goods.js';
import { Deed, GameEvent, Item } from '../game/ids.js';
import { pageLevels, runeInfos } from '../game/power.js';
import { countDeed } from '../game/progress.js';
import { eventPercent } from '../game/settings.js';
import { happens } from '../lib/chance.js';
import { only } from '../lib/lists.js';
import { demand } from '../lib/refusals.js';
import { namedRow } from '../lib/tables.js';

const TopLevel = 7;
const LossPerLevel = 0.06; // of the rune's first chance

export const routes = {
    'POST /house/runes/:id'({ player, id }) {
        const rune = namedRow('House', { id });
        const level = player.runes[id] ?? 0;
        demand(level < TopLevel, 'the rune is at its best');
        demand(pageLevels(player, rune.affiliation, rune.page_number - 1).every(Boolean), 'the page is locked');

        const cost = namedRow('House_type_cost', { house_type: rune.house_type, house_lv: level });
        pay(player, item(Item.EtherPiece, cost.base_item_count), item(cost.material_item_id, cost.material_count));
        pay(player, gold(cost.gold));

        const chance = rune.percent * (1 - LossPerLevel * level) + eventPercent(GameEvent.RuneResearch) * 100;
        const is_success = happens(chance);
        if (is_success) {
            player.runes[id] = level + 1;
            countDeed(player, Deed.Rune);
        }
        return { is_success, runes: runeInfos(player), gold: player.gold, items: inventory(player) };
    },

    'POST /house/reward'({ player, body: { faction, page }, delta }) {
        const row = namedRow('House_rewrad', { affiliation: faction, page_number: page });
        const isComplete = pageLevels(player, faction, page).every((level) => level >= TopLevel);
        const bit = 1 << (page - 1);
        demand(isComplete && !(player.house_reward_progress[faction - 1] & bit), 'no reward waits on this page');

        player.house_reward_progress[faction - 1] |= bit;
        const prizes = [1, 2, 3].map((n) =>
            goods(row[`reward_type${n}`], row[`reward_count${n}`], row[`reward_id${n}`]),
        );
        return { rewards: give(player, ...prizes), ...only(player, 'house_reward_progress'), ...delta() };
    },
};
