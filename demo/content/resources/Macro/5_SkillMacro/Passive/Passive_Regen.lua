Include "Fighter"

function On.Play_TeamTurnStart(turn, side)
    local fighter = Me:Character()
    if side ~= fighter.GroupID or fighter:CurrentHp() == fighter:MaxHp() then return end
    self:Condition_Change(Me, "", "recovery", Share(fighter:MaxHp(), 300), "none")
end
