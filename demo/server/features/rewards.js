import { give, gold, goods, goodsIn, item } from '../game/goods.js';
import { characterOf, ownedHeroes } from '../game/heroes.js';
import { Item, Kind } from '../game/ids.js';
import { thisMonth } from '../lib/clock.js';
import { only } from '../lib/lists.js';
import { Code, demand, integer } from '../lib/refusals.js';
import { findRow, namedRow, numbersIn, rows } from '../lib/tables.js';

const SeasonTitle = 'Embers';
const CharacterStory = 2;

/** Pays what has not been paid for this id before; `field` names the player's list of those that have. */
function claimOnce({ player, id, delta }, field, reward) {
    demand(!player[field].includes(id), 'the reward is taken');
    player[field].push(id);
    return { rewards: give(player, reward), ...only(player, field), ...delta() };
}

function reachedPassStep({ player, id }) {
    const row = namedRow('Lustrel_path_reward', { lustrel_pt: id });
    demand(player.s_pass_point >= id, 'the step is not reached');
    return row;
}

function holdsCharmFor(player, level) {
    const charms = Item.LevelCharms.filter((id) => player.items[id] > 0).map((id) => findRow('Item', { id }));
    return charms.some((charm) => charm?.value1 <= level && level <= charm.value2);
}

/** The main story opens with the account's level, a character's with that character's awakening. */
function isEpisodeOpen(player, id) {
    const chapter = rows('Story').find((row) => numbersIn(row.story_low_num).includes(id));
    if (!chapter) return true;
    const needed = numbersIn(chapter.low_condition)[numbersIn(chapter.story_low_num).indexOf(id)] ?? 0;
    if (chapter.story_type !== CharacterStory) return player.level >= needed;
    return ownedHeroes(player).some((hero) => characterOf(hero).image_key === chapter.image && hero.awake >= needed);
}

export const routes = {
    'POST /user/level-reward'({ player, delta }) {
        const row = rows('Account_reward').find(({ account_level }) => account_level > player.level_reward);
        demand(row?.account_level <= player.level, 'no level reward waits');
        player.level_reward = row.account_level;
        return { rewards: give(player, goodsIn(row)), ...only(player, 'level_reward'), ...delta() };
    },

    'POST /user/level-premium-reward/:id'(turn) {
        const { player, id: level } = turn;
        const row = namedRow('Package_account_reward', { account_level: level });
        demand(player.level >= level, 'the level is not reached');
        demand(holdsCharmFor(player, level), 'the player holds no charm for this level', Code.NotEnoughItem);
        return claimOnce(turn, 'level_preward_ids', goodsIn(row));
    },

    'GET /game-contents'() {
        const contents = rows('Lustrel_path_reward').map((row) => ({
            id: row.lustrel_pt,
            reward: goodsIn(row, 'basic_reward'),
            preward: goodsIn(row, 'extra_reward'),
        }));
        return { lustrel_pass: { ...thisMonth(), subject: SeasonTitle, contents } };
    },

    'POST /user/lustrel-pass/:id': (turn) =>
        claimOnce(turn, 's_pass_reward_ids', goodsIn(reachedPassStep(turn), 'basic_reward')),

    'POST /user/lustrel-pass-premium/:id'(turn) {
        const row = reachedPassStep(turn);
        demand(turn.player.items[Item.SeasonPass] > 0, 'the player has no pass', Code.NotEnoughItem);
        return claimOnce(turn, 's_pass_premium_reward_ids', goodsIn(row, 'extra_reward'));
    },

    'POST /user/stories/:id'(turn) {
        const row = namedRow('Story_low', { id: turn.id });
        demand(isEpisodeOpen(turn.player, turn.id), 'the episode is not open');
        return claimOnce(turn, 'story_reward_ids', goodsIn(row));
    },

    'POST /user/welcome-back-reward'({ player, body, delta }) {
        const row = demand(rows('Rest_reward').slice(0, player.welcome_back_reward).at(-1), 'the player was not away');
        // The hearts come in any case; the first choice is nothing more.
        const choices = [
            [],
            [gold(row.gold_count)],
            [goods(Kind.Ticket, row.pvpticket_count)],
            [item(Item.EtherPiece, row.ether_chip_count)],
        ];
        const chosen = choices[integer(body.select, 0, choices.length - 1)];
        player.welcome_back_reward = 0;
        const rewards = give(player, goods(Kind.Heart, row.stamina_count), ...chosen);
        return { rewards, ...only(player, 'welcome_back_reward'), ...delta() };
    },
};
