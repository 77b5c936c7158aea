using Nelvora.Engine.Hosting;
using Quillfen.Nelvora.ActionSequencer;

namespace Nelvora.Game.Returning;

/// <summary>Popups that only ask for something come to players who stay in the lobby and touch nothing.</summary>
public sealed class Leisure(ILobbySight sight, IPatience patience)
{
    /// <summary>The lobby can be touched by then: all prizes have arrived, and events have counted what the level brought them.</summary>
    private const int AtRest = 10000;

    /// <summary>In seconds. Players who want to play on have begun the next level by then.</summary>
    private const double Seconds = 2.5;

    /// <summary>Unlike other popups, this one doesn't keep the player from beginning the next level.</summary>
    public IAction Ask(Func<Task> show) => new RunCallbackGameAction(AtRest, () => AskAtLeisure(show).Forget());

    /// <summary>Screens without a gift for the player are left for another day when there is, or has just been, something else.</summary>
    public Task IfNotTooMuch(Func<Task> show) => patience.MayAsk ? show() : Task.CompletedTask;

    private async Task AskAtLeisure(Func<Task> show)
    {
        var clock = GameHost.Current.Clock;
        var start = clock.Now;
        await Wait.Until(() => sight.IsCovered || clock.Now - start >= Seconds);
        if (!sight.IsCovered)
            await IfNotTooMuch(show);
    }
}
