import { diamonds, give, gold, goods, inventory, item, offeredItems, pay } from '../game/goods.js';
import { addHeroExp, characterOf, heroInfo, heroRecord, maxEquipLevel, maxLevel, ownedHero } from '../game/heroes.js';
import { Deed, Item, Kind, Term } from '../game/ids.js';
import { powerOf } from '../game/power.js';
import { countDeed, countTerm, reachTerm } from '../game/progress.js';
import { settings } from '../game/settings.js';
import { happens } from '../lib/chance.js';
import { only, sum } from '../lib/lists.js';
import { Code, demand, different, integer, list, record } from '../lib/refusals.js';
import { findRow, namedRow, numbersIn } from '../lib/tables.js';

const MostRebirths = 5;
const FullAwakening = 5;
const HeadEnchant = 1;
const ConsolationShare = 0.1; // of certainty, added to the next try by a failed enhancement

const equipmentIds = (hero) => [characterOf(hero).item1_eqip, characterOf(hero).item2_eqip];

/** The answer to all that costs gold and materials. */
const outcome = (player, hero) => ({ hero: heroInfo(hero), gold: player.gold, items: inventory(player) });

/** Takes the materials and the gold, and tells whether their points were enough this time. */
function attempt(player, entries, { price, base_rate_cost, success_max_cost }) {
    const offered = offeredItems(entries, Item.EnhanceMaterials);
    pay(player, ...offered.map(({ row, quantity }) => item(row.id, quantity)));
    pay(player, gold(price + sum(offered, ({ row, quantity }) => row.value2 * quantity)));
    return happens(base_rate_cost + sum(offered, ({ row, quantity }) => row.value1 * quantity), success_max_cost);
}

function sellCopies(player, entry) {
    const hero = ownedHero(player, entry.hero_id);
    const { grade } = characterOf(hero);
    const { exchange_result } = namedRow('Decomposition', { character_grade: grade });
    pay(player, goods(Kind.Avatar, integer(entry.avatar, 1), hero.hero_id));
    return give(player, item(Item.GradeTokens[grade - 1], entry.avatar * exchange_result));
}

export const routes = {
    'GET /heroes': ({ player }) => ({ heroes: Object.values(player.heroes).map(heroInfo) }),

    'POST /heroes/:id'({ player, id }) {
        pay(player, goods(Kind.Piece, settings.hero_hatching_soul, id));
        give(player, goods(Kind.Hero, 1, id));
        return { hero: heroInfo(heroRecord(player, id)) };
    },

    'POST /heroes/:id/consumable'({ player, id, body }) {
        const hero = ownedHero(player, id);
        demand(hero.level < maxLevel(hero), 'the hero is at the level cap', Code.HeroAtMaximum);
        for (const { row, quantity } of offeredItems(body.items, Item.Potions)) {
            pay(player, item(row.id, quantity));
            addHeroExp(hero, row.value1 * quantity);
            countDeed(player, Deed.Potion, quantity);
        }
        reachTerm(player, Term.HeroLevel, id, hero.level);
        return { hero: heroInfo(hero), items: inventory(player), attack_power: powerOf(player) };
    },

    'POST /heroes/:id/awake'({ player, id }) {
        const hero = ownedHero(player, id);
        const { grade, affiliation } = characterOf(hero);
        demand(findRow('Advancement', { advancement_id: hero.awake + 1 }), 'fully awake', Code.HeroAtMaximum);
        demand(hero.level >= maxLevel(hero), 'the hero is below the level cap', Code.HeroLevelTooLow);

        const cost = namedRow('Advancement_cost', { grade_id: grade, advancement_id: hero.awake });
        pay(player, item(numbersIn(cost.need_main_item_id)[affiliation - 1], cost.need_main_item_count));
        pay(player, ...Item.AwakeningMaterials.map((material, index) => item(material, cost[`need_item${index + 1}`])));
        pay(player, gold(cost.gold));

        Object.assign(hero, { awake: hero.awake + 1, exp: 0 });
        countDeed(player, Deed.Awakening);
        reachTerm(player, Term.HeroAwakening, id, hero.awake);
        return outcome(player, hero);
    },

    'POST /heroes/:id/awake-reward'({ player, id }) {
        const hero = ownedHero(player, id);
        const isFull = hero.awake >= FullAwakening || !findRow('Advancement', { advancement_id: hero.awake + 1 });
        demand(isFull && !hero.awake_reward, 'no awakening reward waits');
        hero.awake_reward = true;
        const rewards = give(player, diamonds(settings.hero_awake_reward_cash));
        return { rewards, cash: player.cash, hero: heroInfo(hero) };
    },

    'POST /heroes/:id/rebirth/v1'({ player, id }) {
        const hero = ownedHero(player, id);
        demand(hero.rebirth < MostRebirths, 'no rebirth is left', Code.HeroAtMaximum);
        pay(player, goods(Kind.Avatar, 1, id));
        hero.rebirth++;
        return { hero: heroInfo(hero) };
    },

    'POST /heroes/:id/skill'({ player, id, body }) {
        const hero = ownedHero(player, id);
        const index = integer(body.skill_index, 0, 2);
        const [table, skill_level] = [index === 2 ? 'Awakening_skill' : 'Basic_skill', hero.skill_levels[index]];
        demand(findRow(table, { skill_level: skill_level + 1 }), 'the skill is at its best', Code.HeroAtMaximum);

        const cost = namedRow(table, { skill_level });
        pay(player, item(cost.needitem_id, cost.needitem_count), item(Item.SkillKit, cost.token), gold(cost.gold));

        const { skill_id, skill2_id, special_skill_id } = characterOf(hero);
        hero.skill_levels[index]++;
        countDeed(player, Deed.SkillTraining);
        reachTerm(player, Term.SkillLevel, [skill_id, skill2_id, special_skill_id][index], hero.skill_levels[index]);
        return outcome(player, hero);
    },

    'POST /heroes/:id/equipment'({ player, id, body }) {
        const hero = ownedHero(player, id);
        const equip = hero.equips[integer(body.index, 0, 1)];
        demand(equip.level < maxEquipLevel(hero), 'the equipment is at its cap', Code.EquipmentAtMaximum);

        const row = namedRow('Enhancement', { enhancement_level: equip.level });
        const is_success = attempt(player, body.items, {
            price: row.gold,
            base_rate_cost: row.base_rate_cost + equip.upgrade_bonus,
            success_max_cost: row.success_max_cost,
        });
        if (is_success) Object.assign(equip, { level: equip.level + 1, upgrade_bonus: 0 });
        else equip.upgrade_bonus += Math.floor(row.success_max_cost * ConsolationShare);

        countDeed(player, is_success ? Deed.Enhancement : Deed.EnhancementFailure);
        if (is_success) reachTerm(player, Term.EquipmentLevel, equipmentIds(hero)[body.index], equip.level);
        return { is_success, ...outcome(player, hero) };
    },

    'POST /heroes/:id/equipment/enchant'({ player, id, body }) {
        const hero = ownedHero(player, id);
        const enchant = namedRow('Enchant', { id: body.enchant_id, enchant_type: body.enchant_type });
        const parts = equipmentIds(hero).map((id) => namedRow('Equipment', { id }).equip_part);
        const equip = demand(hero.equips[parts.indexOf(body.part)], 'the hero wears no such part', Code.WrongData);
        const place = enchant.enchant_type === HeadEnchant ? 'prefix' : 'suffix';
        demand(player.enchant_ids.includes(enchant.id), 'the player lacks the enchant', Code.NotEnoughItem);
        demand([0, body.part].includes(enchant.enchant_parts), 'the enchant is for another part', Code.DoesNotFit);
        demand(equip[place] !== enchant.id, 'the enchant is on it already', Code.AlreadyEquipped);

        const odds = only(enchant, 'base_rate_cost', 'success_max_cost');
        const is_success = attempt(player, body.items, { price: enchant.enchant_price, ...odds });
        if (is_success) {
            equip[place] = enchant.id;
            countDeed(player, Deed.Enchantment);
            countTerm(player, Term.Enchantment, id);
        }
        return { is_success, ...outcome(player, hero) };
    },

    'POST /heroes/sell'({ player, body, delta }) {
        different(list(body.heroes, 1).map((entry) => record(entry).hero_id));
        const rewards = body.heroes.flatMap((entry) => sellCopies(player, entry));
        return { rewards, ...only(delta(), 'updated_items', 'updated_heroes') };
    },

    'POST /research/break-hero'({ player, body }) {
        const hero = ownedHero(player, body.hero_id);
        const amount = integer(body.amount, 1);
        const { grade, affiliation } = characterOf(hero);
        const row = namedRow('Decomposition', { character_grade: grade });
        pay(player, goods(Kind.Avatar, amount, hero.hero_id), gold(row.gold * amount));

        const materials = [...Item.BaseMaterials, Item.FactionMaterials[affiliation - 1]];
        const rewards = give(
            player,
            ...materials.map((material, index) => item(material, row[`material_${index + 1}`] * amount)),
            item(Item.ProductionKit, happens(row.kit_per * amount) ? 1 : 0),
        );
        countDeed(player, Deed.Grind, amount);
        return { rewards, ...outcome(player, hero) };
    },
};
