-- What every graph of a fighter needs: itself, the two sides, and waiting for time and animations.
Include "Values"

Me = self:Get_TargetData_Me()

function Allies() return self:Get_TargetData("Target_Each") end
function Enemies() return self:Get_TargetData("Target_Enemy") end

-- for one in Each(Enemies()) do ... end
function Each(targets)
    local index = -1
    return function()
        index = index + 1
        return self:GetTargetData(targets, index)
    end
end

-- "Attack", "HP", "HPRate" ... as it is now.
function Stat(target, name)
    return BoltMacro_Data_Target.GetStat(target, "StatType_Current", "Attribution_" .. name)
end

-- On the body, or with "root" at the feet.
function Effect(targets, name, bone)
    self:Play_FX(targets, 0, 0, name, bone or "Fix_Body")
end

-- From 1, a nudge, to about 5.
function Shake(weight)
    self:ShakeTween_Camera(0.1 + 0.06 * weight, 0.035 * weight, 30)
end

local delays = 0

function Pause(seconds)
    delays = delays + 1
    local own = delays
    self:SetDelay(own, seconds)
    repeat until select(2, Wait("delay_trigger")) == own
end

local playing

function On.SDAnimation_End(animation)
    if animation ~= playing then return end
    playing = nil
    self:Play_SDAnimation("Idle")
end

-- Plays an animation up to its moment of impact.
function WindUp(animation)
    playing = animation
    self:Play_SDAnimation(animation)
    local event, name
    repeat event, name = Wait("SDAnimation_Event", "SDAnimation_End") until name == animation
    if event == "SDAnimation_End" then playing = nil end -- it has no such moment, or the figure lacks it
end

-- Waits for the rest of that animation, if any is left.
function FollowThrough()
    local animation = playing
    if not animation then return end
    repeat until select(2, Wait("SDAnimation_End")) == animation
    playing = nil
end

-- At a `closeness` of 0.5 things are some 40% larger.
function LookAt(target, closeness, seconds)
    self:ZoomIn_Camera(target, closeness, 0, 30, 0, seconds, Ease.OutQuad)
end

-- Dims the stage, and looks closer at oneself.
function Spotlight()
    self:FadeInOutBlackScreen(70, 0.2)
    LookAt(Me, 0.45, 0.3)
end

function LightsUp()
    self:FadeInOutBlackScreen(0, 0.25)
    self:ZoomRestore_Camera(0, 0.25, Ease.OutQuad)
end

function Roar()
    WindUp("Skill_2")
    Effect(Me, "fx_roar", "root")
    self:PlaySound("skill_roar")
    Shake(4)
end
