import { createHash } from 'node:crypto';
import { readFileSync, writeFileSync } from 'node:fs';

const CHUNK_SIZE = 1 << 18;
const PATCH_FILE = 'reload/persist/sutrane_patches/patch.bytes'; // one name, since the game loads them all
const MATERIAL = 'sharedMaterial';

const md5 = (bytes) => createHash('md5').update(bytes).digest('hex');

function demand(value, complaint) {
    if (!value) throw new Error(complaint);
    return value;
}

async function allPaths(device) {
    const [scenes] = (await device.exchange('OnUpdateGameObject')).OnDisplayAllGO;
    const below = (node) => [node.Path, ...node.ChildList.flatMap(below)];
    return scenes.flatMap((scene) => scene.GameObjectList.flatMap(below));
}

/// The one object whose path is, or ends in, what was typed.
async function findPath(device, end) {
    const paths = (await allPaths(device)).filter((path) => `/${path}`.endsWith(`/${end}`));
    demand(paths.length > 0, `There is no object ${end}.`);
    demand(paths.length === 1, `Which of these?\n${paths.join('\n')}`);
    return paths[0];
}

async function inspect(device, end) {
    const answers = await device.exchange('OnUpdateInspector', await findPath(device, end));
    return demand(answers.OnDisplayInspector, `${end} cannot be inspected.`)[0];
}

const partsOf = (record) => Object.keys(record).filter((key) => key !== '_type');

function enumText({ SelectedValue, Name2Value }) {
    return Object.keys(Name2Value).find((name) => Name2Value[name] === SelectedValue) ?? SelectedValue;
}

function valueText(value) {
    if (value?._type)
        return partsOf(value)
            .map((part) => valueText(value[part]))
            .join(',');
    if (typeof value === 'number') return `${Number.isInteger(value) ? value : Number(value.toPrecision(7))}`;
    return typeof value === 'bigint' ? `${value}` : JSON.stringify(value);
}

function printMembers(members, indent) {
    for (const { Name, Value, TypeName, IsEnum, IsMask, ChildList } of members) {
        const text = IsEnum ? enumText(Value) : valueText(IsMask ? Value.MaskValue : Value);
        console.log(ChildList ? `${indent}${Name}` : `${indent}${Name}: ${TypeName} = ${text}`);
        printMembers(ChildList ?? [], `${indent}    `);
    }
}

function number(text) {
    demand(text.trim() !== '' && Number.isFinite(Number(text)), `${text} is no number.`);
    return Number(text);
}

function truth(text) {
    demand(['true', 'false'].includes(text), `${text} is neither true nor false.`);
    return text === 'true';
}

/// An option by its name or its number.
function choice({ Name2Value }, text) {
    const options = Object.entries(Name2Value);
    const option = options.find(([name, value]) => text === name || text === `${value}`);
    return demand(option, `${text} is none of ${options.map(([name]) => name).join(', ')}.`)[1];
}

/// A typed text in the form of the member's present value.
function parseValue({ Value, TypeName, IsEnum, IsMask }, text) {
    if (IsEnum) return { ...Value, SelectedValue: choice(Value, text) };
    if (IsMask) return { ...Value, MaskValue: number(text) };
    if (TypeName === 'String' || TypeName === 'Char') return text;
    if (TypeName === 'Boolean') return truth(text);
    if (TypeName.endsWith('Int64')) return BigInt(text);
    if (!Value?._type) return number(text);

    const [parts, numbers] = [partsOf(Value), text.split(',').map(number)];
    demand(parts.length === numbers.length, `A ${TypeName} is written ${parts.join(',')}.`);
    return { ...Value, ...Object.fromEntries(parts.map((part, index) => [part, numbers[index]])) };
}

async function upload(device, file, target) {
    const content = readFileSync(file);
    for (let chunk = 1, start = 0; chunk === 1 || start < content.length; ++chunk, start += CHUNK_SIZE) {
        const answers = await device.exchange(
            'OnFileHandle',
            target,
            chunk,
            content.subarray(start, start + CHUNK_SIZE),
        );
        demand(answers.OnAckChunk, `${target} was not taken.`);
    }
    const { OnAckChunk } = await device.exchange('OnFileHandle', target, 0, null);
    demand(OnAckChunk?.[2] === md5(content), `${target} has not arrived whole.`);
    await device.exchange('OnFinishedUploadAll', 0);
}

/// Each by its usage; a word in brackets may be left out.
export const commands = {
    async system(device) {
        console.log(await device.request('RequestOperatingSystemName'));
    },

    async 'tree [PART]'(device, part = '') {
        for (const path of await allPaths(device)) if (path.includes(part)) console.log(path);
    },

    async 'show OBJECT'(device, object) {
        const { Path, Enable, Layer, ComponentDatas } = await inspect(device, object);
        console.log(`${Path} (${Enable ? 'on' : 'off'}, layer ${enumText(Layer)})`);
        for (const { Name, Enabled, PropertyDatas } of ComponentDatas) {
            console.log(Enabled ? Name : `${Name} (off)`);
            printMembers(PropertyDatas, '    ');
        }
    },

    async 'set OBJECT COMPONENT.MEMBER VALUE'(device, object, place, text) {
        const { Path, ComponentDatas } = await inspect(device, object);
        const [name, ...steps] = place.split('.');
        const component = demand(
            ComponentDatas.find(({ Name }) => Name === name),
            `${Path} has no ${name}.`,
        );
        let member = { ChildList: component.PropertyDatas };
        for (const step of steps) {
            member = member.ChildList?.find(({ Name }) => Name === step || Name === `Element[${step}]`);
            demand(member, `${name} has no ${steps.join('.')}.`);
        }
        demand(!member.ChildList, `Name one of the members of ${place}.`);
        const data = { ...member, Value: parseValue(member, text) };
        await device.exchange('OnChangeProperty', Path, steps.join('.'), component.InstanceId, data);
    },

    async 'texture OBJECT MEMBER PICTURE'(device, object, Name, Value) {
        const { Path, ComponentDatas } = await inspect(device, object);
        const material = ({ PropertyDatas }) => PropertyDatas.find((member) => member.Name === MATERIAL);
        const graphic = demand(ComponentDatas.find(material), `${Path} draws nothing.`);
        const data = { ...material(graphic), Name, Value, TypeName: 'Texture' };
        await device.exchange('OnChangeProperty', Path, MATERIAL, graphic.InstanceId, data);
    },

    async 'enable OBJECT true|false'(device, object, text) {
        await device.exchange('OnEnableGameObject', await findPath(device, object), truth(text));
    },

    async 'layer OBJECT NUMBER'(device, object, text) {
        const { Path, Layer } = await inspect(device, object);
        await device.exchange('OnChangeLayer', Path, choice(Layer, text));
    },

    async 'upload FILE PATH'(device, file, target) {
        await upload(device, file, target);
    },

    async 'download PATH FILE'(device, source, file) {
        const { MD5, Content } = await device.request('DownloadSmallSingleFile', source);
        demand(Content, `The game has no file ${source}.`);
        demand(MD5 === md5(Content), `${source} has not arrived whole.`);
        writeFileSync(file, Content);
    },

    async 'patch FILE'(device, file) {
        await upload(device, file, PATCH_FILE);
        await device.exchange('LoadSutranePatch');
    },

    async clear(device) {
        await device.exchange('ClearAllUploadedFiles');
    },

    async 'call METHOD'(device, method) {
        for (const [name, values] of Object.entries(await device.exchange(method))) console.log(name, ...values);
    },
};
