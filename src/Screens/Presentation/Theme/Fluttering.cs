namespace Nelvora.Game.Presentation.Theme;

/// <summary>Wings that beat in short spells, and are spread between them. Folded, they rise.</summary>
public sealed class Fluttering(float phase) : Component, IEachFrame
{
    private const float Beats = 5, Spell = 1.7f;

    public void EachFrame()
    {
        var time = GameHost.Current.Clock.Now + phase * Spell;
        var closed = time / Spell % 1 < 0.8 ? MathF.Abs(MathF.Sin((float)(time % 1 * Math.PI * Beats))) : 0;
        ((RectTransform)Transform).MotionScale = new Vector2(1 - 0.5f * closed, 1 + 0.16f * closed);
    }
}
