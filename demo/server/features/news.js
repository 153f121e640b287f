import { gameEvents, settings } from '../game/settings.js';
import { dateText, now } from '../lib/clock.js';

const plainNotice = { popup: false, game_link: 0 };

export const openRoutes = {
    'GET /setting'() {
        const { game_events, notices, ...setting } = settings;
        return { server_date: dateText(now()), ...setting };
    },
};

export const routes = {
    'GET /game-events': () => ({ game_events: gameEvents() }),
    'GET /notices'({ origin }) {
        const whole = (address) => (address ? new URL(address, `${origin}/content/notices/`).href : '');
        const addresses = (notice) => ({ content_url: whole(notice.content_url), image_url: whole(notice.image_url) });
        const describe = (notice, order) => ({ order, ...plainNotice, ...notice, ...addresses(notice) });
        return { notices: settings.notices.map(describe) };
    },
};
