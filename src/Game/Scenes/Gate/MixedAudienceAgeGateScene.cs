namespace Game;

/// <summary>The question for the player's age. Its tick is grey until an age has been typed.</summary>
public sealed class MixedAudienceAgeGateScene : ISceneLayout
{
    public void Build()
    {
        var gate = new MixedAudienceAgeGate
        {
            m_CheckmarkSpritePressed = InterfaceArt.Find("Gate/key-wait-down"),
            m_ValidatedCheckmarkSpriteUnpressed = InterfaceArt.Find("Kit/key-ok-up"),
            m_ValidatedCheckmarkSpritePressed = InterfaceArt.Find("Kit/key-ok-down"),
        };
        var frame = GateParts.MakeGate(gate);
        gate.m_ClearButton = frame.KeypadNumbers!.AddEraseKey();
        gate.m_ValidateButton = frame.KeypadNumbers!.AddTickKey("Gate/key-wait");

        // the gate chooses this key's picture
        var face = gate.m_ValidateButton.Get<KitButtonFace>()!;
        (gate.m_ValidateButtonImage, face.m_Image) = (face.m_Image, null);
        GateParts.Finish(frame);
    }
}
