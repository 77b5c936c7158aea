using Core.Signal;
using Nelvora.Core.Signals;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Storage;
using Nelvora.Game.Presentation.Localization;
using Quillfen.Nelvora.ActionSequencer;

namespace Nelvora.Game.Lobby.Bubbles;

/// <summary>Tells the player once, in the lobby, that something with progress has started again.</summary>
public sealed class NewRoundBubble(IActionSequencerService actions)
{
    /// <summary>Comes after all other news, when the lobby can be touched.</summary>
    private const int Priority = 10_000;

    private const float SecondsToRead = 4;

    /// <summary>The kinds whose bubble is still to come.</summary>
    private readonly HashSet<string> _waiting = [];

    /// <param name="kind">The feature that runs in rounds.</param>
    /// <param name="name">The feature's name. The bubble begins with it, in a line of its own.</param>
    /// <param name="round">The current round.</param>
    /// <param name="hasBegun">Whether the player has made progress in it.</param>
    /// <param name="place">The object to which the bubble points.</param>
    /// <param name="side">1 for above the object, -1 for below.</param>
    public void ShowIfNew(string kind, string name, string round, bool hasBegun, SceneObject place, int side)
    {
        var (key, now) = ($"begun_round_{kind}", hasBegun ? round : "");
        var before = PlayerPrefs.Current.Get(key);
        if (before.Length == 0 || before == round)
        {
            if (before != now)
                PlayerPrefs.Current.Set(key, now);
            return;
        }
        if (!_waiting.Add(kind))
            return;
        var words = $"{LocalizationUtil.GetTranslation(name)}\n{LocalizationUtil.GetTranslation("Time was up: a new round has begun!")}";
        actions.AddAction(SequenceKind.Lobby, new Telling(
            new BubbleDisplayerInfo(words, default, place, (0, side), BubbleTextDisplayKind.TextBubbleDisplayer), seen: () =>
            {
                _waiting.Remove(kind);
                PlayerPrefs.Current.Set(key, "");
            }));
    }

    /// <summary>Two may begin at the same midnight: there is time to read each.</summary>
    private sealed class Telling(BubbleDisplayerInfo bubble, Action seen) : GameAction(NewRoundBubble.Priority)
    {
        public override void Run() => RunToTheEnd(async () =>
        {
            SignalBus.Get<DisplayBubbleMessageSignal>().Invoke(bubble);
            seen();
            await Wait.Seconds(SecondsToRead);
            TextBubbleDisplayerManager.Instance?.PutAway(bubble);
        });
    }
}
