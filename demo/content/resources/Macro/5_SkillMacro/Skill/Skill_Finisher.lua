Include "Moves"

function On.SkillStart(target)
    target = Aim(target)
    if not target then return self:EndBolt() end
    Awaken()
    self:Show_BlackScreen(target, 1, 0.3)
    DashTo(target)
    LookAt(target, 0.35, 0.6)
    WindUp("Skill_3")
    Hit(target, Physical, "fx_hit_finisher")
    Effect(target, "fx_quake", "root")
    self:PlaySound("skill_quake")
    Shake(5)
    self:CheckDead(target)
    FollowThrough()
    self:Hide_BlackScreen(0.25)
    LightsUp()
    DashHome()
    self:EndBolt()
end
