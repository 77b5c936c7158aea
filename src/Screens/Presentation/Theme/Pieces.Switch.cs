namespace Nelvora.Game.Presentation.Theme;

public static partial class Pieces
{
    public const float SwitchWidth = 170, SwitchHeight = 92;

    /// <summary>A groove with a knob; the green fills it while the switch is on.</summary>
    public static SceneObject Switch(out Image isOn, out SceneObject knob)
    {
        var green = Group(SwitchWidth, SwitchHeight);
        isOn = green.Add(new Image { Sprite = Surfaces.Sunk(Green, 44), Mode = ImageMode.Sliced });
        knob = Plate(Surfaces.Raised(Cream, 80, 38, 8), 80, 80).At(0, 2);
        return Plate(Surfaces.Sunk(Grey, 44), SwitchWidth, SwitchHeight, green, knob);
    }
}
