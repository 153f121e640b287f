-- Fills in the descriptions of skills in a battle. The demo's texts speak in percent, so the attack goes unused.
Include "Values"

function On.GetSkillValue(marker, level, rank, attack)
    self:CallbackValue(Describe(marker, level, rank))
end
