-- The moves that the skills of cards are made of.
Include "Fighter"

Physical, Magic = "AttackType_Phsical", "AttackType_Magic"

local DashSpeed, ShotSpeed = 2400, 1700 -- pixels a second
local Reach = 135                       -- pixels between two fighters of ordinary size
local Burst = 0.3                       -- seconds for which a projectile's impact shows

local figure = Me:Character().Data:ResourceKey()

-- How a figure's blows look, where they are no slashes, and what its spells call down, where it is no lightning.
local Blow = ({
    bramble = "blunt", brenna = "blunt", slime = "blunt", shroom = "blunt", treant = "blunt", golem = "blunt",
    marlo = "pierce", boar = "pierce", sable = "claw", bat = "claw", crab = "claw",
})[figure] or "slash"

local Fire, Earth = {"fx_flame", "skill_fire"}, {"fx_quake", "skill_quake"}
local Element = ({
    kaida = Fire, wyrm = Fire, brenna = Earth, treant = Earth, pip = Earth, golem = {"fx_ice", "skill_frost"},
})[figure] or {"fx_lightning", "skill_thunder"}

function Rank() return self:GetSkillInfo("SkillInfo_ChainCount") end

local function Own(name) return ValueAt(name, self:GetSkillInfo("SkillInfo_Level"), Rank()) end

function Turns() return Own("Turns") end
function Strength() return Own("Value") end

-- The skill's "Power" or "Value" as points, by the attack of the moment.
function Points(name) return Share(Stat(Me, "Attack"), Own(name)) end

-- Whoever provokes, else the card's target, else the most hurt. Nil when nobody is left.
function Aim(chosen)
    if self:HasCondition(chosen, "freezing") then chosen = nil end -- perhaps by the card before; ice takes no damage
    for enemy in Each(Enemies()) do
        if self:HasCondition(enemy, "provocation") then chosen = enemy end
    end
    local target = self:GetTarget(chosen or Enemies())
    return target:Character() and target
end

-- The card's target if that is a living ally, else the most hurt.
function Patient(chosen)
    if chosen and Allies():IsExistence(chosen:Character()) then return chosen end
    return self:GetTargetData(self:SetTargetSort("SortType_HP_Rate_Low", Allies()), 0)
end

-- One hit of the skill's power. False for a miss.
function Hit(target, kind, effect)
    local _, damage, critical = self:GetDamageInfo(target, kind, Points("Power"))
    self:Damage_Target(target, damage, 1, critical, kind, "Attackattribution_Active")
    if damage > 0 then Effect(target, effect) end
    if damage > 0 and critical then Effect(target, "fx_hit_critical") end
    return damage > 0
end

function Heal(targets, points)
    self:Condition_Change(targets, "", "recovery", points, "none")
end

local function SizeOf(target) return math.abs(target:Character():GetTransform().LocalScale.x) end

function DashTo(target)
    Wait(self:MoveToTarget(Me, target, "Dash", Reach * (SizeOf(Me) + SizeOf(target)) / 2, DashSpeed, Ease.OutQuad))
end

function DashHome()
    FollowThrough()
    Wait(self:MoveToOriginalSpot(Me, "Dash", DashSpeed, Ease.OutQuad))
end

-- In the moves below, `landed` is optional and is called for a target that was hit.

function Strike(target, landed)
    if not target then return end
    DashTo(target)
    if Rank() == 3 then LookAt(target, 0.25, 0.3) end
    WindUp("Skill_1")
    if Hit(target, Physical, "fx_hit_" .. Blow) then
        Shake(Rank())
        if landed then landed(target) end
    end
    self:CheckDead(target)
    DashHome()
end

function Sweep()
    Wait(self:MoveToCenter(Me, "Dash", DashSpeed, Ease.OutQuad))
    WindUp("Skill_1")
    Shake(Rank() + 1)
    local targets = Enemies()
    for target in Each(targets) do
        Hit(target, Physical, "fx_hit_" .. Blow)
        Pause(0.05)
    end
    self:CheckDead(targets)
    DashHome()
end

-- `shot` has the projectile's `name` and its `kind` of damage; perhaps a `sound`, and the height of an `arc`.
function Shoot(target, shot, landed)
    if not target then return end
    WindUp(shot.kind == Physical and "Skill_1_2" or "Skill_2")
    if shot.sound then self:PlaySound(shot.sound) end
    local _, damage, critical = self:GetDamageInfo(target, shot.kind, Points("Power"))
    local _, seconds = self:Damage_Projectile_Target(target, shot.kind, damage, critical, "Projectile_Pos_1", shot.name,
        shot.arc and ShotSpeed * 0.7 or ShotSpeed, Burst, Ease.Linear, "Fix_Body", shot.arc or 0)
    Pause(seconds - Burst)
    if damage > 0 then
        Shake(Rank())
        if critical then Effect(target, "fx_hit_critical") end
        if landed then landed(target) end
    end
    self:CheckDead(target)
    Pause(Burst)
    FollowThrough()
end

-- The figure's element, on one enemy after the other.
function CallDown(weight, effect)
    self:PlaySound(Element[2])
    Shake(weight)
    local targets = Enemies()
    for target in Each(targets) do
        Effect(target, Element[1], "root")
        Hit(target, Magic, effect)
        Pause(0.1)
    end
    self:CheckDead(targets)
    Pause(0.3)
    FollowThrough()
end

-- A spell for the own side; `apply` gets the targets.
function Bless(targets, effect, sound, apply)
    WindUp("Skill_2")
    Effect(targets, effect, "root")
    self:PlaySound(sound)
    apply(targets)
    Pause(0.5)
    FollowThrough()
end

-- The opening of an awaken skill: the film, for the player's own, and the gathering of strength.
function Awaken()
    if Me:Character().GroupID == CharacterGroupID.Ally and not self:IsCelAnimationSkip() then
        self:Play_CelAnimation("movie_awaken_" .. figure)
        Wait("CelAnimation_End")
    end
    Spotlight()
    Effect(Me, "fx_gather", "root")
    self:PlaySound("skill_charge")
    Pause(0.7)
    self:ZoomRestore_Camera(0, 0.25, Ease.OutQuad)
end
