Include "Moves"

function On.SkillStart()
    Sweep()
    self:EndBolt()
end
