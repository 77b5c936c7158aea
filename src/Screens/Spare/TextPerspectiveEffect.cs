namespace Nelvora.Game.Screens.Widgets;

public partial class TextPerspectiveEffect
{
    public void SetPerspectiveStrength(float value) => perspectiveStrength = Math.Clamp(value, -1, 1);
    public void SetVanishingPointX(float value) => vanishingPointX = Math.Clamp(value, -1, 1);
    public void SetGroundAngle(float value) => groundAngle = Math.Clamp(value, -1, 1);
    public void SetFrontSize(float value) => frontSize = Math.Clamp(value, 0.1f, 2);
    public void SetBackSize(float value) => backSize = Math.Clamp(value, 0.01f, 1);

    public void ResetToOriginal()
    {
        (perspectiveStrength, vanishingPointX, groundAngle, frontSize, backSize) = (0, 0, 0, 1, 1);
        SetFontSize(originalFontSize);
    }
}
