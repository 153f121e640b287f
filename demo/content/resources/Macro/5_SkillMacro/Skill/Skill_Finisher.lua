Include "Moves"

function On.SkillStart(target)
    target = Aim(target)
    if not target then return self:EndBolt() end
    Awaken(target)
    DashTo(target)
    self:ZoomIn_Camera(target, 0.55, 0, 20, 0, 0.6, Ease.OutQuad)
    WindUp("Skill_3")
    Hit(target, Physical, "fx_hit_finisher")
    Effect(target, "fx_quake", "root")
    self:PlaySound("skill_quake")
    Shake(5)
    self:CheckDead(target)
    FollowThrough()
    LightsUp()
    DashHome()
    self:EndBolt()
end
