using UI;

namespace Nelvora.Game.Presentation.Theme;

/// <summary>A bar lights up while something flows into it, and calms down when it rests.</summary>
internal sealed class ShinesAsItFills(CommonSlicedFilledImage filling) : Component, IEachFrame
{
    private const float Brightest = 0.25f, RiseSeconds = 0.1f, CalmSeconds = 0.45f;

    /// <summary>A bar that gains more than this in one frame was set, not filled, and doesn't light up.</summary>
    private const float Jump = 0.12f;

    private float _filled = float.NaN, _shine;

    public void EachFrame()
    {
        var (seconds, gain) = (GameHost.Current.Clock.Delta, filling.fillAmount - _filled);
        _filled = filling.fillAmount;
        _shine = Math.Clamp(_shine + (gain is > 0 and < Jump ? seconds / RiseSeconds : -seconds / CalmSeconds), 0, 1);
        filling.Shine = _shine * Brightest;
    }
}
