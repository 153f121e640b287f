Include "Moves"

function On.SkillStart()
    Awaken()
    WindUp("Skill_3")
    Effect(Enemies(), "fx_nova", "root")
    self:PlaySound("skill_nova")
    CallDown(5, "fx_hit_magic")
    LightsUp()
    self:EndBolt()
end
