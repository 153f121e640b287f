Include "Moves"

function On.SkillStart()
    Awaken()
    Bless(Allies(), "fx_guard", "skill_guard", function(allies)
        self:Condition_Shield(allies, "bulwark", "shield_damage", Points("Power"), Turns(), "")
    end)
    LightsUp()
    self:EndBolt()
end
