/*
 * Builds a row with one indicator for each key of PowerLook.Signs and, when a level starts, binds
 * each to that level's active flag and remaining time. The indicators are created once and bound
 * anew at each start.
 */
using Modules.HoleGame.Runtime.Data;
using Nelvora.Game.HoleGame.Signals;
using Nelvora.Game.HoleGame.Tricks;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Modules.HoleGame.Runtime.View;

/// <summary>The powers that work on the hole, beside each other.</summary>
public sealed class HoleGameIndicatorsView : GameView
{
    private readonly HoleGamePowerItemIndicatorView[] powerItemIndicators =
        [.. PowerLook.Signs.Keys.Select(static power => new HoleGamePowerItemIndicatorView(power))];

    public HoleGameIndicatorsView()
    {
        var row = Row(12).With(this);
        foreach (var indicator in powerItemIndicators)
            row.Add(indicator);
    }

    public void Initialize(HoleGameLevelState levelState)
    {
        foreach (var indicator in powerItemIndicators)
        {
            // Both lookups must succeed, since an indicator needs flag and time together. A power
            // that is missing from either dictionary is skipped, and its indicator isn't touched.
            if (levelState.ActivePowers.TryGetValue(indicator.PowerType, out var isActive)
                && levelState.PowersTimeRemaining.TryGetValue(indicator.PowerType, out var left))
                indicator.Initialize(isActive, left);
        }
    }

    protected override void OnWake() => Listen<HoleGameLevelStartedSignal>(Initialize);
}
