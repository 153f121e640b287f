import { times } from '../lib/lists.js';
import { known } from '../lib/refusals.js';
import { findRow, namedRow } from '../lib/tables.js';

/** At level 0 the player does not own the hero, but may hold pieces. */
export function blankHero(id) {
    return {
        hero_id: id,
        level: 0,
        exp: 0,
        rebirth: 0,
        awake: 0,
        awake_reward: false,
        avatar: 0,
        soul: 0,
        skill_levels: [1, 1, 1],
        equips: times(2, () => ({ level: 0, upgrade_bonus: 0, prefix: 0, suffix: 0 })),
    };
}

export const characterOf = (hero) => namedRow('Character', { id: hero.hero_id });

/** Made on first mention. */
export const heroRecord = (player, id) => (player.heroes[id] ??= blankHero(namedRow('Character', { id }).id));

export const ownedHeroes = (player) => Object.values(player.heroes).filter((hero) => hero.level > 0);

export function ownedHero(player, id) {
    return known(
        ownedHeroes(player).find((hero) => hero.hero_id === id),
        `hero among the player's: ${id}`,
    );
}

/** The first copy is the hero; the others are spare. */
export function addHeroCopies(player, id, count) {
    const hero = heroRecord(player, id);
    hero.avatar += hero.level > 0 ? count : count - 1;
    hero.level ||= 1;
}

const stepOf = (hero) => findRow('Advancement', { advancement_id: hero.awake });
const expToRise = (level) => findRow('Sorvel_lv_exp', { level })?.account_exp_maximum ?? 0;

export const maxLevel = (hero) => stepOf(hero)?.max_level ?? hero.level;
export const maxEquipLevel = (hero) => stepOf(hero)?.equip_enhancement ?? 0;

export function heroInfo(hero) {
    return { ...hero, max_exp: expToRise(hero.level), max_level: maxLevel(hero), max_equip_level: maxEquipLevel(hero) };
}

/** The client foresees this for potions, down to the full bar of a hero who would have passed the cap. */
export function addHeroExp(hero, exp) {
    const cap = maxLevel(hero);
    if (hero.level >= cap) return;
    hero.exp += exp;
    for (let need; (need = expToRise(hero.level)) > 0 && hero.exp >= need; hero.level++) hero.exp -= need;
    if (hero.level > cap) Object.assign(hero, { level: cap, exp: expToRise(cap) });
}
