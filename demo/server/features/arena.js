import { diamonds, give, gold, goods, openPackage, pay } from '../game/goods.js';
import { characterOf } from '../game/heroes.js';
import { Deed, Kind } from '../game/ids.js';
import { runeInfos } from '../game/power.js';
import { countDeed, earnPoints } from '../game/progress.js';
import { settings } from '../game/settings.js';
import { arenaStanding, arenaTables, everybody, FirstRating, profileOf } from '../game/standings.js';
import { membersOf, readTeam, teamInfo, teamPower } from '../game/teams.js';
import { pickSome } from '../lib/chance.js';
import { push } from '../lib/channel.js';
import { newId } from '../lib/clock.js';
import { only, sum } from '../lib/lists.js';
import { Code, demand, different, integer, known, list, oneOf, text } from '../lib/refusals.js';
import { newSecret } from '../lib/secrets.js';
import { state } from '../lib/state.js';
import { rows } from '../lib/tables.js';

const Offered = 3; // opponents at a time,
const Neighbours = 6; // from among so many of the nearest ratings
const HistoryLength = 20;
const RatingAtStake = 32;
const PointsPerBattle = 20;
const Coins = { won: 20, lost: 5 };
const Result = { Open: 0, Won: 1, Lost: 2 };

// The two arenas differ only in this.

const single = {
    name: 'single',
    path: '/pvp',
    field: 'pvp_user',
    table: arenaTables.single,
    ticketField: 'ticket',
    ticket: Kind.Ticket,
    coin: Kind.ArenaCoin,
    teamsIn: (body) => [body.team],
    teamFields: (attack, defense) => ({ attack_team: attack[0], defense_team: defense[0] }),
};

const group = {
    name: 'group',
    path: '/group-arena',
    field: 'group_pvp_user',
    table: arenaTables.group,
    ticketField: 'ticket2',
    ticket: Kind.GroupTicket,
    coin: Kind.GroupArenaCoin,
    teamsIn: (body) => list(body.teams, 3, 3),
    teamFields: (attack_teams, defense_teams) => ({ attack_teams, defense_teams }),
};

const areManned = (player, teams) => teams.every((team) => membersOf(player, team).length > 0);

function offerEnemies(player, { name }) {
    const distance = (other) => Math.abs(other.arenas[name].rating - player.arenas[name].rating);
    const nearest = everybody()
        .filter((other) => other !== player && areManned(other, other.arenas[name].defense))
        .sort((one, other) => distance(one) - distance(other))
        .slice(0, Neighbours);
    player.arenas[name].enemies = pickSome(nearest, Offered).map(({ user_id }) => ({
        user_id,
        battle_result: Result.Open,
    }));
}

function enemyInfo({ user_id, battle_result }, { name }) {
    const enemy = state.players[user_id];
    const battle_teams = enemy.arenas[name].defense.map((team) => ({
        leader_hero_id: team.leader_hero_id,
        attack_power: teamPower(enemy, team),
        battle_heroes: membersOf(enemy, team).map((hero) => ({
            ...only(hero, 'hero_id', 'level', 'rebirth', 'awake'),
            skill_levels: [...hero.skill_levels],
            equips: hero.equips.map((equip) => only(equip, 'level', 'prefix', 'suffix')),
        })),
    }));
    return { ...profileOf(enemy), ...arenaStanding(enemy, name), runes: runeInfos(enemy), battle_teams, battle_result };
}

function noteStanding(player, { name }) {
    const [arena, standing] = [player.arenas[name], arenaStanding(player, name)];
    arena.best_rank = Math.min(arena.best_rank || standing.rank, standing.rank);
    arena.best_grade = Math.max(arena.best_grade, standing.grade);
    return standing;
}

/** As the one field of an answer that holds it. */
function arenaInfo(player, kind) {
    const standing = noteStanding(player, kind);
    const { attack, defense, enemies, battle, histories, ...counters } = player.arenas[kind.name];
    const info = {
        ...counters,
        ...standing,
        ...kind.teamFields(...[attack, defense].map((teams) => teams.map((team) => teamInfo(player, team)))),
        enemies: enemies.map((offer) => enemyInfo(offer, kind)),
        token: battle?.token ?? '',
    };
    return { [kind.field]: info };
}

/** With new opponents if none is left. */
function freshArenaInfo(player, kind) {
    if (player.arenas[kind.name].enemies.every((offer) => offer.battle_result)) offerEnemies(player, kind);
    return arenaInfo(player, kind);
}

export const arenaInfos = (player) => ({ ...freshArenaInfo(player, single), ...freshArenaInfo(player, group) });

/** The opponent must be on offer, with this result so far. */
function challenge(player, kind, enemy_id, result) {
    const arena = player.arenas[kind.name];
    const offer = known(
        arena.enemies.find(({ user_id }) => user_id === enemy_id),
        'opponent on offer',
    );
    demand(offer.battle_result === result, 'the opponent cannot be fought this way');
    demand(areManned(player, arena.attack), 'an attack team is empty');
    pay(player, goods(kind.ticket, 1));

    arena.battle = { enemy_id, token: newSecret() };
    arena.daily_play_count++;
    earnPoints(player, PointsPerBattle);
    if (kind === single && result === Result.Open) countDeed(player, Deed.ArenaChallenge);
    return only(player, kind.ticketField, 'cash', 'point', 'daily_point');
}

/** Rivals keep their ratings, so that the ladder is the same for every guest. */
function moveRatings(player, enemy, kind, won) {
    const [own, other] = [player.arenas[kind.name], enemy.arenas[kind.name]];
    const expected = 1 / (1 + 10 ** ((other.rating - own.rating) / 400));
    const stake = Math.max(Math.round(RatingAtStake * (won ? 1 - expected : expected)), 1);
    const change = won ? stake : -Math.min(stake, Math.max(own.rating - FirstRating, 0));
    own.rating += change;
    if (!enemy.is_rival) other.rating = Math.max(other.rating - change, FirstRating);
    if (kind === group) push(enemy.user_id, 'group_arena.ration', other.rating);
    return change;
}

/** Diamonds for each grade that is reached for the first time. */
function payNewGrades(player, kind) {
    const best = player.arenas[kind.name].best_grade;
    const { grade } = noteStanding(player, kind);
    const cash = sum(rows(kind.table), (row) => (best < row.index && row.index <= grade ? row.dia : 0));
    return give(player, diamonds(cash))[0]?.amount;
}

function finishBattle(player, kind, won, custom) {
    const arena = player.arenas[kind.name];
    const offer = { user_id: arena.battle.enemy_id, battle_result: won ? Result.Won : Result.Lost };
    const history = { _id: newId(), user_id: player.user_id, win: won, enemy: enemyInfo(offer, kind), custom };
    arena.histories = [history, ...arena.histories].slice(0, HistoryLength);
    arena.enemies = arena.enemies.map((other) => (other.user_id === offer.user_id ? offer : other));
    arena.battle = null;
    if (won) arena.weekly_win++;
    return {
        inc_rating: moveRatings(player, state.players[offer.user_id], kind, won),
        highest_grade_reward_cash: payNewGrades(player, kind),
        rewards: give(player, goods(kind.coin, won ? Coins.won : Coins.lost)),
        ...arenaInfo(player, kind),
    };
}

/** The history reads the result from a battle's statistics, so one that was not fought needs some too. */
function walkoverStatistics(player, enemy) {
    const side = (owner, team, IsDead) => ({
        Power: teamPower(owner, team),
        Name: owner.name,
        GuildName: profileOf(owner).guild_name,
        Members: membersOf(owner, team).map((hero) => ({
            Info: { ID: hero.hero_id, Grade: characterOf(hero).grade },
            KillInfos: [],
            Value: [0, 0, 0],
            IsDead,
        })),
    });
    const AllyTeam = side(player, player.arenas.single.attack[0], false);
    return { Time: 0, IsWin: true, AllyTeam, EnermyTeam: side(enemy, enemy.arenas.single.defense[0], true) };
}

function dailyPrizes(arena, kind) {
    const row = rows(`${kind.table}_daily`).find(({ index }) => index > arena.daily_play_reward);
    demand(row?.pvp_play_count <= arena.daily_play_count, 'no daily reward waits');
    arena.daily_play_reward = row.index;
    return [1, 2, 3].map((n) =>
        goods(row[`daily_reward_type${n}`], row[`daily_reward_count${n}`], row[`daily_reward_id_${n}`]),
    );
}

function weeklyPrizes(arena, kind) {
    const row = rows(`${kind.table}_week`).find(({ index }) => index > arena.weekly_rating_reward);
    demand(row?.pvp_point <= arena.weekly_win, 'no chest waits');
    arena.weekly_rating_reward = row.index;
    return openPackage(row.week_reward_id);
}

function gradePrizes(arena, kind) {
    const reached = rows(kind.table).filter(({ index }) => index <= arena.weekly_grade);
    const row = reached.sort((one, other) => other.index - one.index)[0];
    demand(row && arena.weekly_grade_reward_avail, 'no grade reward waits');
    arena.weekly_grade_reward_avail = false;
    return [1, 2].map((n) =>
        goods(row[`week_reward_type_${n}`], row[`week_reward_count_${n}`], row[`week_reward_id_${n}`]),
    );
}

function arenaRoutes(kind) {
    const arenaOf = (player) => player.arenas[kind.name];
    const claim = (prizesOf) => (turn) => ({
        rewards: give(turn.player, ...prizesOf(arenaOf(turn.player), kind)),
        ...arenaInfo(turn.player, kind),
        ...turn.delta(),
    });

    return {
        [`GET ${kind.path}/user`]: ({ player }) => freshArenaInfo(player, kind),
        [`GET ${kind.path}/histories`]: ({ player }) => ({ pvp_histories: arenaOf(player).histories }),
        [`POST ${kind.path}/daily-reward`]: claim(dailyPrizes),
        [`POST ${kind.path}/weekly-reward`]: claim(weeklyPrizes),
        [`POST ${kind.path}/grade-reward`]: claim(gradePrizes),

        [`POST ${kind.path}/enemies`]({ player }) {
            pay(player, gold(settings.arena_matching_gold * (arenaOf(player).daily_enemy_refresh++ - 1)));
            offerEnemies(player, kind);
            return { gold: player.gold, ...arenaInfo(player, kind) };
        },

        [`POST ${kind.path}/teams/:key`]({ player, key, body }) {
            const teams = kind.teamsIn(body).map((team) => readTeam(player, team));
            different(teams.flatMap((team) => team.hero_ids).filter(Boolean));
            arenaOf(player)[oneOf(key, ['attack', 'defense'])] = teams;
            return arenaInfo(player, kind);
        },

        [`POST ${kind.path}/ticket`]({ player }) {
            const bought = arenaOf(player).daily_ticket_purchase++;
            demand(bought < settings.ticket_purchasable_count, 'no more tickets are sold today');
            pay(player, diamonds(settings.ticket_price_cash));
            give(player, goods(kind.ticket, 1));
            return { ...only(player, kind.ticketField, 'cash'), ...arenaInfo(player, kind) };
        },

        [`POST ${kind.path}/battle`]: ({ player, body }) => ({
            ...challenge(player, kind, body.enemy_id, Result.Open),
            ...arenaInfo(player, kind),
        }),

        [`POST ${kind.path}/battle/revenge`]({ player, body }) {
            pay(player, diamonds(settings.arena_revenge_cash));
            return { ...challenge(player, kind, body.enemy_id, Result.Lost), ...arenaInfo(player, kind) };
        },

        [`POST ${kind.path}/battle/complete`]({ player, body, delta }) {
            const { battle, attack } = arenaOf(player);
            demand(battle && battle.token === body.token, 'no such battle has begun', Code.WrongData);
            const won = integer(body.star ?? 0, 0, attack.length) > attack.length / 2;
            if (kind === single) countDeed(player, won ? Deed.ArenaVictory : Deed.ArenaDefeat); // a quick win is none
            return { ...finishBattle(player, kind, won, text(body.custom ?? '')), ...delta() };
        },
    };
}

export const routes = {
    ...arenaRoutes(single),
    ...arenaRoutes(group),

    'POST /pvp/battle/quick'({ player, body, delta }) {
        const paid = challenge(player, single, body.enemy_id, Result.Open);
        const statistics = walkoverStatistics(player, state.players[body.enemy_id]);
        const { Power } = statistics.AllyTeam;
        const margin = Math.floor(Math.fround(Power * Math.fround(0.3)));
        demand(Power - margin >= statistics.EnermyTeam.Power, 'the opponent is too strong for a quick game');
        return { ...paid, ...finishBattle(player, single, true, JSON.stringify(statistics)), ...delta() };
    },
};
