Include "Traits"

function On.LeaderSkillStart()
    self:Condition_Rule(Me, "leader_hand", true, "card_get_add", 1, "")
end
