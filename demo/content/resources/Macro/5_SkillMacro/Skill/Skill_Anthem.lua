Include "Moves"

function On.SkillStart()
    Awaken()
    Bless(Allies(), "fx_notes", "skill_song", function(allies)
        local parts = {attack_up = Strength(), critical_up = 10000}
        Effect(allies, "fx_buff", "root")
        self:Condition_Mix(allies, "", "mix_stat_atk_up", parts, Turns(), "", "", "", "")
    end)
    LightsUp()
    self:EndBolt()
end
