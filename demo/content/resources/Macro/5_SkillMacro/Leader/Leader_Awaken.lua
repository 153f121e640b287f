Include "Fighter"

function On.LeaderSkillStart()
    self:Condition_Change(Allies(), "", "awaken_gage_up", 1, "")
end
