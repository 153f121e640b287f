-- The choices that automatic play is made of. Each takes a card for the slot and gives true, or finds none.

local Anyone = 10000

local function Play(target, first, second, third, fourth, fifth)
    local card = self:GetSkillCard(target, first, second or first, third or first, fourth or first, fifth or first)
    if card then self:FillSlot_Card(target, card) end
    return card ~= nil
end

local function Ally(condition, value)
    return self:GetTarget("Each", condition, value or 0, "HPLower", true, true)
end

-- Blows on the frozen are wasted, so they come last.
local function Enemy(condition, selection)
    local target = self:GetTarget("Enemy", condition, Anyone, selection, false, false)
    if target and not target:Character():HasCondition("freezing") then return target end
    return self:GetTarget("Enemy", condition, Anyone, selection, true, false)
        or self:GetTarget("Enemy", condition, Anyone, selection, true, true)
end

-- The allies whom healing reaches, the weakest first. The frozen and hexed take none until they are freed.
local function Patients(below)
    local patients = BoltMacro_Data_Target()
    for _, ally in pairs(self._characterController:GetCharacterList(self._groupID)) do
        local bound = ally:HasCondition("freezing") or ally:HasCondition("hax")
        if ally:CurrentHp() > 0 and not bound and self:Meets(ally, "HPRate", below) then patients:Add(ally) end
    end
    patients:Sort("SortType_HP_Low")
    return patients
end

-- `below` is a share of full health, in ten-thousandths.
function Mend(below)
    local hurt = Ally("HPRate", below) -- asked first: the card keeps this rule for replacing a patient who falls
    return Play(Patients(below), "awaken_recovery", "recovery", "purify") or Play(hurt, "purify")
end

function Purify()
    return Play(Ally("Debuff"), "awaken_purify", "purify")
end

function Protect(below)
    return Play(Ally("HPRate", below), "awaken_buff_def", "buff_def", "posture")
end

function Inspire()
    return Play(Ally("HPRate", Anyone), "awaken_buff_atk", "buff_atk")
end

-- Stops an enemy that is about to use its awaken skill.
function Forestall()
    return Play(Enemy("AwakenSkillReady", "HPLower"), "awaken_control", "control")
end

-- `selection` is "HPLower" or "Random".
function Unleash(selection)
    return Play(Enemy("HPRate", selection), "awaken_attack", "awaken_debuff_atk", "awaken_debuff_def", "awaken_control")
        or Play(Ally("HPRate", Anyone), "awaken_buff_atk", "awaken_buff_def")
end

function Attack(selection)
    return Play(Enemy("HPRate", selection), "attack", "debuff_atk", "debuff_def", "control", "dispel")
end

-- Whatever is left that does any good; else two cards are merged, or the slot stays blank.
function MakeDo()
    return Inspire() or Protect(Anyone) or Mend(9500) or self:FillSlot_MoveOrBlank()
end
