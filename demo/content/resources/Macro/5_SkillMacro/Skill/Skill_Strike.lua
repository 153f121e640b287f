Include "Moves"

function On.SkillStart(target)
    Strike(Aim(target))
    self:EndBolt()
end
