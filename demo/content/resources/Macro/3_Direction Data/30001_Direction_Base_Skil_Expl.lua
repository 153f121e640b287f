-- Fills in the descriptions of skills outside battles.
Include "Values"

function On.GetSkillValue(marker, level, rank)
    self:CallbackValue(Describe(marker, level, rank))
end
