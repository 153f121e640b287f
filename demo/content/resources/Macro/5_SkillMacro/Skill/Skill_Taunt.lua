Include "Moves"

function On.SkillStart()
    WindUp("RSkill_Start")
    Effect(Me, "fx_guard", "root")
    self:PlaySound("skill_guard")
    self:Condition_Posture(Me, "", "provocation", 0, Turns(), "")
    self:Condition_Additive(Me, "", false, "damage_down", Strength(), Turns(), "none")
    FollowThrough()
    self:Play_SDAnimation("RSkill_Play")
    Pause(0.5)
    self:EndBolt()
end
