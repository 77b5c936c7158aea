/*
 * Tries out the action sequencer with coloured cards, three for the lobby and three for the level.
 * Starting the page initialises the sequencer, queues the cards and chooses the active kind; after
 * that AfterFrame drives it. Each queued action runs ShowCard, whose task lasts as long as its
 * card is on the stage. The buttons change the active kind or queue the same six cards once more.
 */
using Core.Signal;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Views;
using Nelvora.Game.Presentation.Theme;
using Nelvora.Game.Screens.Samples;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.Localization;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Gallery;

/// <summary>Cards that wait for the lobby and for the level: those of the active screen come one at a time, low priorities first.</summary>
internal sealed class QueuePage : Component, IAfterFrame
{
    private const float SecondsToRead = 1.2f;

    private readonly ActionSequencerService _sequencer;
    private readonly SceneObject _stage = Group(0, 0).At(0, 60);
    private readonly LocalizedText _state = Label("", LargeInk, 900);
    /// <summary>
    /// Switch flips this value before using it, so the call in OnStart makes Level the first active
    /// kind, not Lobby.
    /// </summary>
    private SequenceKind _active = SequenceKind.Lobby;

    private QueuePage()
    {
        var (container, logger) = (new Container(), new EditorLogger());
        container.BindInstance<ILogger>(logger);
        _sequencer = new ActionSequencerService(container, logger, new DefaultConfig(), new InLobby());
        Screen(DaySky(), Ribbon("Queue", 700, Violet).Top(60), Card(Cream, 940, 110, _state).Top(250), _stage,
            Button("Other screen", Switch, Blue).Bottom(300), Button("Queue again", Fill).Bottom(90)).With(this);
    }

    [Sample("queue")]
    public static SceneObject Create() => new QueuePage().Whole;

    /// <summary>
    /// Initialising is started without waiting for it; the signal, the first cards and the first
    /// switch follow within the same call.
    /// </summary>
    protected override void OnStart()
    {
        _sequencer.InitializeAsync().Forget();
        SignalBus.Get<OnProfileFetchedSignal>().Invoke();
        Fill();
        Switch();
    }

    public void AfterFrame() => _sequencer.LateTick();

    protected override void OnDestroy() => _sequencer.DeinitializeAsync().Forget();

    /// <summary>
    /// Orange, with 10, should come before the two cards with 40, which show how equal priorities
    /// are ordered. The lambda runs later, but each turn of the loops has its own look and kind, so
    /// every card keeps its own text.
    /// </summary>
    private void Fill()
    {
        foreach (var kind in (SequenceKind[])[SequenceKind.Lobby, SequenceKind.Level])
        {
            foreach (var (look, priority) in ((Look, int)[])[(Green, 40), (Orange, 10), (Pink, 40)])
                _sequencer.AddAction(kind, new RunTaskGameAction(() => ShowCard(look, $"{kind}, priority {priority}"), priority));
        }
    }

    private void Switch()
    {
        _active = _active == SequenceKind.Lobby ? SequenceKind.Level : SequenceKind.Lobby;
        _sequencer.ChangeSequenceKind(_active);
        _state.SetNonLocalizedText($"Active: {_active}");
    }

    /// <summary>
    /// The growing takes 0.3 seconds and isn't awaited, so it runs within the 1.2 seconds of
    /// reading and leaves about 0.9 at full size.
    /// </summary>
    private async Task ShowCard(Look look, string text)
    {
        var card = Card(look, 800, 360, Label(text, Words.On(look), 760).At(0, 0));
        _stage.Add(card);
        card.Transform.LocalScale = new(0.5f);
        _ = card.Transform.ScaleTo(1, 0.3f).Ease(Ease.OutBack);
        await Wait.Seconds(SecondsToRead);
        card.DestroyNow();
    }
}
