namespace Nelvora.Game.Presentation.Theme;

/// <summary>Lets a part pass from left to right, again and again, with a pause after each time.</summary>
public sealed class Crossing(float way, float seconds, float share) : Component, IEachFrame
{
    public void EachFrame()
    {
        var passed = (float)(GameHost.Current.Clock.Now % seconds / seconds) / share;
        ((RectTransform)Transform).MotionOffset = new Vector2((Math.Min(passed, 1) - 0.5f) * way, 0);
    }
}
