/*
 * Polls the running level and passes a line of text to the report callback when it differs from
 * the last one passed. Keep drives the loop and remembers that line in _told; Describe gathers the
 * line afresh from the services, or gives null while no level is there to describe.
 */
using System.Globalization;
using Modules.HoleGame.Runtime.Interfaces;
using Nelvora.Core.StartUp;
using Nelvora.Game.GameLoop;
using Nelvora.Game.HoleGame.Tricks;
using Nelvora.Game.Levels;
using Quillfen.Nelvora.Common.Common;

namespace Nelvora.Game.Autoplay;

/// <summary>Prints the state of the running level several times a second. Scripts compare it with the state after a restart.</summary>
public sealed class LevelDiary(Action<string> report)
{
    private const float Pause = 0.2f;

    private string _told = "";

    /// <summary>Runs until the game restarts.</summary>
    public async Task Keep()
    {
        while (true)
        {
            // Null leaves _told untouched, so a line that is the same before and after a gap is
            // reported once.
            if (Describe() is { } now && now != _told)
                report(_told = now);
            await Wait.Seconds(Pause);
        }
    }

    private static string? Describe()
    {
        if (NelvoApplication.RootContext?.Container is not { } services
            || services.Resolve<
                IHoleGameController>() is not { CurrentLevelState: { } state, LevelView.PlayerView: { } hole, CurrentLevelLayout: { } layout })
            return null;
        // Carries no numbers, so further polls of a won level give equal text and stay silent.
        if (LevelManager.Instance?.levelState == LevelState.LevelWon)
            return "won";
        var boosters = services.Resolve<IHoleGameBoosterController>();
        // Prints the values with which the level would come back if it were interrupted now.
        var (time, place) = (services.Resolve<ITimeBaseLevelDataController>().GetRemainingTime() + boosters.FrozenSeconds, hole.PlayerPosition);
        // Joins three sources into pairs of name and value, so that one format serves them all.
        var effects = boosters.GetActiveBoosters()
            .Select(static booster => ($"{booster.Key}", booster.Value))
            .Concat(
                services.Resolve<IHoleGamePreBoostersController>()
                    .GetActivePreBoosters()
                    .Select(static booster => ($"{(PreBoosterKind)booster.Key}", booster.Value)))
            .Concat(services.Resolve<IHoleGamePowersItemsController>().GetActivePowers.Select(static power => ($"power{power.Key}", power.Value)));
        var swallowed = state.Items.Values.Count(static item => item.Consumed);
        // The invariant culture is needed here too: the outer call gets finished text and can't
        // change its decimal separators.
        var running = string.Join(
            ' ', effects.Select(static effect => string.Create(CultureInfo.InvariantCulture, $"{effect.Item1}:{effect.Item2:F1}")));
        // Spaces part the fields. Without effects, the line ends in a space after Z.
        return string.Create(
            CultureInfo.InvariantCulture,
            $"stands {layout.LevelId} {time:F2} {state.PlayerLevel.Value} {swallowed} {place.X:F1} {place.Z:F1} {running}");
    }
}
