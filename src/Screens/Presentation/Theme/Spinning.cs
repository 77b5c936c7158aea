namespace Nelvora.Game.Presentation.Theme;

/// <summary>Rotates all the time, with one turn in this many seconds.</summary>
public sealed class Spinning(float seconds) : Component, IEachFrame
{
    public void EachFrame() => ((RectTransform)Transform).LocalAngles = new(0, 0, (float)(GameHost.Current.Clock.Now % seconds / seconds) * -360);
}
