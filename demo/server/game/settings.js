import { isRunning, thisMonth } from '../lib/clock.js';
import { GameEvent } from './ids.js';

/** What an operator would set. The client gets the two lists at the end through routes of their own. */
export const settings = {
    latest_version: 43,
    service_maintenance: '',
    android_asset_ver: '1',
    ios_asset_ver: '1',
    client_custom_data: '',

    hero_awake_reward_cash: 100,
    hero_hatching_soul: 40,
    arena_revenge_cash: 20,
    arena_matching_gold: 1000,
    ticket_purchasable_count: 5,
    ticket_price_cash: 30,
    gift_max_user_gold: 999_999_999,
    gift_max_user_cash: 999_999,
    gift_max_user_heart: 9999,
    astron_increase_progress: 2500,
    world_daily_limit: 10,
    guild_daily_donation_limit: 3,
    guild_stage_free_play: 2,
    bingo_cost_com: 1000, // gold
    bingo_cost_user: 10, // diamonds
    bingo_reset_cash: 50,
    cash_per_pcash: 1,
    gold_per_pcash: 100,
    heart_per_pcash: 1,
    tower_season_text: 'I\\n2026', // the same in every language

    disable_attendance: false,
    disable_tower: false,
    disable_exchange_shop_101: true,
    disable_exchange_shop_102: true,
    disable_exchange_shop_103: true,
    disable_arena: false,
    disable_group_arena: false,

    // Values are percent. Without `from` and `until`, an event runs for the present month.
    game_events: [
        { type: GameEvent.StageGold, value: 20 },
        { type: GameEvent.HeroExp, value: 10 },
    ],

    // Addresses count from the served folder `notices`, unless they are whole. `game_link` is where a banner leads.
    notices: [
        {
            _id: 'welcome',
            category: 'notice',
            subject: 'The lanterns are lit',
            subject2: 'Welcome to the road',
            content_url: 'welcome.html',
            popup: true,
        },
        {
            _id: 'guilds',
            category: 'notice',
            subject: 'Guild halls open',
            subject2: 'Nobody need travel alone',
            content_url: 'guilds.html',
            image_url: 'guilds.png',
            game_link: 56,
        },
        {
            _id: 'harvest',
            category: 'event',
            subject: 'Golden harvest',
            subject2: 'More gold from every stage',
            content_url: 'harvest.html',
            image_url: 'harvest.png',
            game_link: 40,
        },
    ],
};

export const gameEvents = () => settings.game_events.map((event) => ({ ...thisMonth(), ...event }));

const runningPercents = (type) =>
    gameEvents()
        .filter((event) => event.type === type && isRunning(event.from, event.until))
        .map((event) => event.value);

/** 0 while no such event runs. Of two, the first holds. */
export const eventPercent = (type) => runningPercents(type)[0] ?? 0;

/** The same for a discount on hearts, where the last holds. */
export const heartDiscount = (type) => runningPercents(type).at(-1) ?? 0;

/** A share in percent, rounded in single precision step by step, so that a price is the one that the client shows. */
export const percentOf = (percent, value) => Math.fround(Math.fround(percent * Math.fround(0.01)) * value);
