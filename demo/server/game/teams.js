import { times } from '../lib/lists.js';
import { different, integer, list, record, text } from '../lib/refusals.js';
import { ownedHero } from './heroes.js';
import { powerOf } from './power.js';

export const TeamSize = 4;

export function makeTeam(ids, name = '') {
    return { name, hero_ids: times(TeamSize, (slot) => ids[slot] ?? 0), leader_hero_id: ids[0] ?? 0 };
}

export const membersOf = (player, team) => team.hero_ids.map((id) => player.heroes[id]).filter(Boolean);

export const teamPower = (player, team) => powerOf(player, membersOf(player, team));

export const teamInfo = (player, team) => ({ ...team, attack_power: teamPower(player, team) });

/** A team from a request. The client may name a leader who has just left it; then the first member leads. */
export function readTeam(player, team) {
    const hero_ids = list(record(team).hero_ids, TeamSize, TeamSize).map((id) => integer(id));
    const members = different(hero_ids.filter(Boolean)).map((id) => ownedHero(player, id).hero_id);
    const leader = integer(team.leader_hero_id);
    return {
        name: text(team.name ?? '', 0, 32),
        hero_ids,
        leader_hero_id: members.includes(leader) ? leader : (members[0] ?? 0),
    };
}
