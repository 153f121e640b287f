// The publisher's web services, for a phone: the store's till, the surveys and the customer service.
import { creditPurchase } from '../game/store.js';
import { Code, demand, text } from './refusals.js';
import { jsonReply, notFound, reply } from './replies.js';
import { digest } from './secrets.js';
import { lookUp, state } from './state.js';
import { settle, takeTurn } from './turn.js';

const Style = 'body { margin: 24px 40px } h2 { color: #2F5D9E } dt { margin-top: 16px; font-weight: bold }';

/** An entry is a question and what stands under it. */
function page(heading, words, entries) {
    const list = entries.map(([question, answer]) => `<dt>${question}<dd>${answer}`).join('');
    const head = `<meta charset="utf-8"><style>${Style}</style>`;
    return reply(200, 'text/html', `${head}<h2>${heading}</h2><p>${words}</p><dl>${list}</dl>`);
}

/** By their id. The client takes the last one first. */
const Surveys = {
    battles: {
        heading: 'And how are the battles?',
        questions: [
            ['Are the cards clear?', 'Tell us of one whose words have puzzled you.'],
            ['Are the monsters fair?', 'Name the stage that has cost you the most lamp oil.'],
        ],
    },
    welcome: {
        heading: 'How do you like the village?',
        questions: [
            ['Do you find your way?', 'Tell us where you have looked for something in vain.'],
            ['Who is your favourite companion?', 'And whom would you like to meet next?'],
        ],
    },
};

const Help = [
    ['Where is what I have bought?', "In the shop's locker, until you collect it."],
    ['Is my progress saved?', 'Yes, after every step, for the guest account of this device.'],
    ['How do I change the language?', 'The gear opens the settings, and their globe the languages.'],
];

function playerOf(token) {
    const player = lookUp(state.players, lookUp(state.accounts, digest(`nimbla:${text(token, 1)}`)));
    return demand(player, 'the token is wrong', Code.Unauthorized);
}

/** No money changes hands: whoever has the account's token gets the product. */
function order({ bytes }) {
    const { status, answer } = settle('an order', () => {
        const { token, productId } = JSON.parse(bytes);
        return takeTurn(playerOf(token), ({ player }) => creditPurchase(player, text(productId, 1)));
    });
    return { ...jsonReply({ code: status, orderId: answer }), code: status };
}

function listSurveys({ headers, query }) {
    const { status, answer: player } = settle('the survey list', () => playerOf(query.get('access_token')));
    if (status !== 0) return jsonReply({ ec: status, em: 'unknown account' });
    const survey_info = Object.keys(Surveys).map((id) => ({
        activity_id: id,
        page_url: `http://${headers.host}/publisher/surveys/${id}`,
        finished_flg: player.finished_surveys.includes(id),
    }));
    const unfinished_count = survey_info.filter(({ finished_flg }) => !finished_flg).length;
    return jsonReply({ ec: 0, data: { unfinished_count, survey_info } });
}

/** The client's web view sends no forms, so a survey is finished by looking at it. */
function showSurvey(id, { query }) {
    const finished = lookUp(state.players, query.get('role_id'))?.finished_surveys;
    if (finished && !finished.includes(id)) settle('a survey', () => finished.push(id));
    const { heading, questions } = Surveys[id];
    return page(heading, "This stands in for the publisher's survey, and takes no answers.", questions);
}

const services = new Map([
    ['POST /orders', order],
    ['GET /qls_survey_user/list', listSurveys],
    ...Object.keys(Surveys).map((id) => [`GET /surveys/${id}`, (request) => showSurvey(id, request)]),
    ['GET /chat', () => page('Nobody is at the desk', "This stands in for the publisher's customer service.", Help)],
]);

export const answerPublisher = (request, path) => services.get(`${request.method} ${path}`)?.(request) ?? notFound;
