import { sum } from '../lib/lists.js';
import { findRow, rows } from '../lib/tables.js';
import { characterOf, ownedHeroes } from './heroes.js';
import { percentOf } from './settings.js';

/** The character's column for each stat, from stat 1 on. */
const statColumns = 'attack defence magic_defence hp critical critical_value critical_defence dodge hit balance'.split(
    ' ',
);
const SkillLevels = 100; // weighed like a stat

const rateOf = (rate, value) => Math.ceil(Math.fround(Math.fround(rate * Math.fround(0.0001)) * value));

// Each source of stats gives a list of [stat, value].

function ownStats(hero, character) {
    const breaks = rows('Breaking_limits', { char_grade: character.grade });
    const reached = breaks.filter((row) => row.rebirth_grade <= hero.rebirth);
    const present = reached.find((row) => row.rebirth_grade === hero.rebirth);
    const grown = statColumns.map((column, index) => {
        const growth = character[`${column}_up`] * (hero.level - 1);
        return [index + 1, character[column] + growth + rateOf(present?.[`${column}_up`] ?? 0, character[column])];
    });
    const extras = reached.map((row) => [row.attribution, row.attribution_value]);
    return [...grown, ...extras, [SkillLevels, sum(hero.skill_levels)]];
}

function statsIn(row) {
    return row ? [1, 2, 3, 4].map((n) => [row[`attribution${n}`], row[`attribution${n}_value`]]) : [];
}

function equipmentStats(equip, id) {
    const rate = findRow('Enhancement', { enhancement_level: equip.level })?.increase_percent ?? 0;
    const own = statsIn(findRow('Equipment', { id })).map(([stat, value]) => [stat, value + rateOf(rate, value)]);
    return [...own, ...[equip.prefix, equip.suffix].flatMap((enchant) => statsIn(findRow('Enchant', { id: enchant })))];
}

export function pageLevels(player, affiliation, page_number) {
    return rows('House', { affiliation, page_number }).map((rune) => player.runes[rune.id] ?? 0);
}

function runeStats(player, affiliation) {
    const runes = rows('House', { affiliation }).map((rune) => [
        rune.attribution,
        rune.attribution_value * (player.runes[rune.id] ?? 0),
    ]);
    const bonuses = rows('House_step_bonus', { affiliation }).map((bonus) => {
        const levels = pageLevels(player, affiliation, bonus.page_number);
        return [bonus.attribution, levels.length > 0 ? Math.min(...levels) * bonus.addition_value : 0];
    });
    return [...runes, ...bonuses];
}

export function heroPower(player, hero) {
    const character = characterOf(hero);
    const stats = [
        ...ownStats(hero, character),
        ...equipmentStats(hero.equips[0], character.item1_eqip),
        ...equipmentStats(hero.equips[1], character.item2_eqip),
        ...runeStats(player, character.affiliation),
    ];
    const total = (wanted) => sum(stats, ([stat, value]) => (stat === wanted ? value : 0));
    return sum(rows('Attack_power'), (row) => Math.ceil(percentOf(row.attribution_value, total(row.attribution_type))));
}

export const powerOf = (player, heroes = ownedHeroes(player)) => sum(heroes, (hero) => heroPower(player, hero));

export function runeInfos(player) {
    return Object.entries(player.runes).map(([id, level]) => ({ rune_id: Number(id), level }));
}
