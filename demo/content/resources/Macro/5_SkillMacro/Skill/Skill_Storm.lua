Include "Moves"

function On.SkillStart()
    WindUp("Skill_2")
    CallDown(Rank(), "fx_hit_magic")
    self:EndBolt()
end
