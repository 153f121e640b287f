-- A boss keeps out of sight until the team stands, then stomps in and roars.
Include "Fighter"

function On.AppearDirection_Ready()
    self:MoveToPixel(Me, -700, 0)
end

function On.AppearDirection_Start()
    Wait(self:MoveToOriginalSpot_Move(Me, 800, Ease.OutSine))
    Effect(Me, "fx_appear", "root")
    Spotlight()
    Roar()
    Pause(0.7)
    FollowThrough()
    LightsUp()
    self:EndBolt()
end
