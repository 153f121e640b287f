Include "Moves"

function On.SkillStart()
    Awaken()
    Bless(Allies(), "fx_blessing", "skill_heal", function(allies)
        Heal(allies, Points("Power"))
        self:Condition_Dot(allies, "", false, "recovery_dot", Points("Value"), Turns(), "")
    end)
    LightsUp()
    self:EndBolt()
end
