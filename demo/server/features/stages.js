import {
    demandFunds,
    diamonds,
    give,
    gold,
    goods,
    hearts,
    inventory,
    item,
    luckyRows,
    maxHeart,
    multiplied,
    pay,
    rollAmount,
} from '../game/goods.js';
import { guildLevel, ownGuild } from '../game/guilds.js';
import { addHeroExp } from '../game/heroes.js';
import { Deed, GameEvent, Item, Kind, StageType, Term } from '../game/ids.js';
import { addAccountExp, countDeed, countTerm, earnPoints, reachTerm } from '../game/progress.js';
import { eventPercent, heartDiscount, settings } from '../game/settings.js';
import { membersOf, teamPower } from '../game/teams.js';
import { Certain, happens, pickSome } from '../lib/chance.js';
import { only } from '../lib/lists.js';
import { Code, demand, integer, list, oneOf, record } from '../lib/refusals.js';
import { newSecret } from '../lib/secrets.js';
import { findRow, namedRow, rows } from '../lib/tables.js';
import { productionInfos } from './production.js';

const EventWorld = 100;
const DailyEventPlays = 3;
const BoxDigits = 8;
const DungeonProgressCash = 50;
const DungeonFirstClearFactor = 2;
const CardRecallCash = 1;

/** Each has a deed of its own, in this order. */
const milestones = [1022, 2022, 3022, 4022, 5022, 1034, 2034, 3034, 4034, 5034];

/** By the ten thousands of the stage's id. */
const dungeonDeeds = { 2: Deed.MineClear, 3: Deed.TreasureClear, 4: Deed.FountainClear };

const isCleared = (player, id) => player.stages[id]?.victory > 0;
const stageState = (player, id) => (player.stages[id] ??= { stage_id: id, play: 0, victory: 0 });
const monstersOf = (stage) => rows('Stage_enemy_placement', { stage_id: stage.stage_enemy_data });

function demandPrevious(player, { id, world_id }) {
    const previous = findRow('Stage', { id: id - 1, world_id });
    demand(!previous || isCleared(player, previous.id), 'the stage before it is not cleared');
}

function guildFee(player, stage) {
    const isFree = player.daily_play_guild_stage < settings.guild_stage_free_play;
    return goods(Kind.GuildCoin, isFree ? 0 : namedRow('Guild_request_info', { stage_id: stage.id }).cost_guild_coin);
}

// What each type of stage asks before a battle, and what a victory changes beside the rewards.

const adventure = {
    admit(player, stage) {
        const world = findRow('World', { id: stage.world_id });
        demand(player.level >= (world?.local_enter_level ?? 0), "the player's level is too low for the world");
        demand(stage.world_id !== EventWorld || player.daily_play_event_stage < DailyEventPlays, 'no play is left');
        if (stage.stage_type !== StageType.Story) demandPrevious(player, stage);
    },
    win(player, stage) {
        if (stage.world_id === EventWorld) player.daily_play_event_stage++;
        if (milestones.includes(stage.id)) countDeed(player, Deed.FirstMilestone + milestones.indexOf(stage.id));
        if (stage.stage_type <= StageType.Veteran) countDeed(player, Deed.Adventure); // a tutorial's stage is none
    },
};

const guildRequest = {
    admit(player, stage) {
        const { open_guild_lv } = namedRow('Guild_request_info', { stage_id: stage.id });
        demand(guildLevel(ownGuild(player)) >= open_guild_lv, "the guild's level is too low");
        demandFunds(player, guildFee(player, stage));
    },
    win(player, stage) {
        pay(player, guildFee(player, stage));
        player.daily_play_guild_stage++;
        countDeed(player, Deed.GuildRequest);
    },
};

const dungeon = {
    admit(player, stage) {
        demand(player.astron_pass > 0, 'no play is left');
        demandPrevious(player, stage);
    },
    win(player, stage) {
        player.astron_pass = Math.max(player.astron_pass - 1, 0);
        player.astron_progress = Math.min(player.astron_progress + settings.astron_increase_progress, Certain);
        countDeed(player, dungeonDeeds[Math.floor(stage.id / 10000)]);
        countDeed(player, Deed.DungeonClear);
    },
};

const tower = {
    admit: (player, stage) => demand(stage.id % 10000 === player.tower_level + 1, 'this is not the next floor'),
    win(player, stage) {
        player.tower_level = stage.id % 10000;
        player.tower_attack_power = teamPower(player, player.teams[player.team_index]);
        countDeed(player, Deed.TowerClear);
    },
};

const stageRules = { [StageType.GuildRequest]: guildRequest, [StageType.Dungeon]: dungeon, [StageType.Tower]: tower };
const rulesOf = (stage) => stageRules[stage.stage_type] ?? adventure;

function heartPrice(stage) {
    const percent = heartDiscount(rulesOf(stage) === tower ? GameEvent.HeartReduceTower : GameEvent.HeartReduce);
    const saving = Math.fround(stage.need_energy * percent * Math.fround(0.01));
    return goods(Kind.Heart, Math.ceil(Math.fround(stage.need_energy - saving)));
}

/** A cavern always yields exactly one of its amounts, for the client shows their range. */
function dropsOf(stage) {
    const possible = rows('Stage_reward', { id: stage.reward_table_id });
    return rulesOf(stage) === dungeon ? pickSome(possible, 1, (row) => row.reward_percent) : luckyRows(possible);
}

/** Takes the hearts and gives what will drop, each with the grade of its box. */
function enter(player, stage, teamIndex) {
    player.team_index = integer(teamIndex, 0, player.teams.length - 1);
    demand(membersOf(player, player.teams[teamIndex]).length > 0, 'the team is empty');
    rulesOf(stage).admit(player, stage);
    pay(player, heartPrice(stage));
    stageState(player, stage.id).play++;

    const luck = eventPercent(GameEvent.StageItem);
    const factor = rulesOf(stage) === dungeon && !isCleared(player, stage.id) ? DungeonFirstClearFactor : 1;
    return dropsOf(stage).map((row) => ({
        grade: row.reward_grade,
        reward: multiplied(rollAmount(row), factor * (happens(luck, 100) ? 2 : 1)),
    }));
}

/** Its first digits tell the client which boxes to let fall, one from a monster at the most. */
function battleToken(stage, drops) {
    const grades = drops.map(({ grade }) => Math.min(grade, 9)).slice(0, Math.min(monstersOf(stage).length, BoxDigits));
    return grades.join('').padEnd(BoxDigits, '0') + newSecret();
}

function countVictory(player, stage, members) {
    stageState(player, stage.id).victory++;
    rulesOf(stage).win(player, stage);
    earnPoints(player, stage.need_energy);
    countTerm(player, Term.Stage, stage.id);
    for (const { enemy_id } of monstersOf(stage)) countTerm(player, Term.Monster, enemy_id);
    for (const hero of members) {
        countTerm(player, Term.WorldHero, stage.world_id, hero.hero_id);
        reachTerm(player, Term.HeroLevel, hero.hero_id, hero.level);
    }
}

function win(player, stage, drops) {
    const bonus = (event, amount) => Math.floor((amount * eventPercent(event)) / 100);
    const earned = {
        gold: stage.gold,
        extra_gold: bonus(GameEvent.StageGold, stage.gold),
        user_exp: stage.basic_reward_user_exp,
        hero_exp: stage.basic_reward_character_exp,
        extra_hero_exp: bonus(GameEvent.HeroExp, stage.basic_reward_character_exp),
    };
    const firsts = isCleared(player, stage.id) ? [] : rows('Stage_reward', { id: stage.first_reward_table_id });
    const rewards = give(player, ...firsts.map(rollAmount), ...drops.map(({ reward }) => reward));
    give(player, gold(earned.gold + earned.extra_gold));

    const members = membersOf(player, player.teams[player.team_index]);
    for (const hero of members) addHeroExp(hero, earned.hero_exp + earned.extra_hero_exp);
    countVictory(player, stage, members);
    return { ...earned, rewards, is_level_up: addAccountExp(player, earned.user_exp) };
}

const defeat = { gold: 0, extra_gold: 0, user_exp: 0, hero_exp: 0, extra_hero_exp: 0, rewards: [], is_level_up: false };

function countSkills(player, stage, { skills, final_skill_id }) {
    countTerm(player, Term.WorldSkill, stage.world_id, integer(final_skill_id ?? 0));
    for (const { skill_id, count } of list(skills).map(record))
        countTerm(player, Term.SkillUse, integer(skill_id ?? 0), 0, integer(count ?? 0));
}

function endOfBattle({ player, id, delta }, stage_result) {
    const changes = delta();
    return {
        stage: stageState(player, id),
        stage_result,
        ...only(player, 'level', 'exp', 'astron_pass', 'astron_progress', 'point', 'daily_point'),
        ...only(player, 'daily_play_guild_stage', 'daily_play_event_stage', 'tower_level', 'tower_attack_power'),
        max_heart: maxHeart(player),
        research_heroes: productionInfos(player),
        ...changes,
    };
}

const itemUses = {
    [Item.DungeonCharge](player, quantity) {
        pay(player, item(Item.DungeonCharge, quantity));
        player.astron_pass += quantity;
    },
    [Item.CardRecall](player, quantity) {
        const held = Math.min(player.items[Item.CardRecall] ?? 0, quantity);
        pay(player, item(Item.CardRecall, held), diamonds((quantity - held) * CardRecallCash));
    },
};

export const routes = {
    'GET /stage/v1': ({ player }) => ({ stages: Object.values(player.stages) }),

    'POST /stage/v1/:id'({ player, id, body }) {
        const stage = namedRow('Stage', { id });
        const drops = enter(player, stage, body.team_index);
        const token = battleToken(stage, drops);
        player.battle = { stage_id: id, token, drops };
        return { ...hearts(player), team_index: player.team_index, stage: { ...stageState(player, id), token } };
    },

    'POST /stage/v1/:id/complete'(turn) {
        const { player, id, body } = turn;
        const [stage, battle] = [namedRow('Stage', { id }), player.battle];
        demand(battle?.stage_id === id && battle.token === body.token, 'no such battle has begun', Code.WrongData);
        player.battle = null;
        if (integer(body.star ?? 0, 0, 3) === 0) return endOfBattle(turn, defeat);
        countSkills(player, stage, body);
        return endOfBattle(turn, win(player, stage, battle.drops));
    },

    'POST /stage/v1/:id/quick'(turn) {
        const { player, id, body } = turn;
        const stage = namedRow('Stage', { id });
        demand(isCleared(player, id), 'only a cleared stage can be swept');
        pay(player, item(Item.SweepTicket));
        const { team_index } = player;
        const drops = enter(player, stage, body.team_index ?? team_index);
        const result = endOfBattle(turn, win(player, stage, drops));
        player.team_index = team_index; // only a battle changes who has fought last
        return result;
    },

    'POST /user/astron-reward'({ player }) {
        demand(player.astron_progress >= Certain, 'the gauge is not full');
        player.astron_progress = 0;
        give(player, diamonds(DungeonProgressCash));
        return only(player, 'astron_progress', 'cash');
    },

    'POST /items/:id'({ player, id, body }) {
        itemUses[oneOf(id, [Item.DungeonCharge, Item.CardRecall])](player, integer(body.quantity, 1));
        return { ...only(player, 'cash', 'astron_pass'), items: inventory(player) };
    },
};
