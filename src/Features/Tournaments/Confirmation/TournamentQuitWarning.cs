/*
 * Registers an event's content with the are-you-sure service in Start and takes it out again in
 * End. Start binds the controller, loads the asset and builds the achievement from it. Without an
 * asset nothing is registered, and End then has only the controller to shut down.
 */
using Nelvora.Game.LevelScreens.Fail;
using Quillfen.Nelvora.AreYouSureV2.Runtime;

namespace Quillfen.Nelvora.Tournament.Runtime.AreYouSure;

/// <summary>Warns a player who is about to give up a level of what would be lost in the event.</summary>
public sealed class TournamentQuitWarning(
    string eventId, TournamentLiveOpData data, TournamentLiveOpViewController views,
    ITournamentStatesProvider states, IAreYouSureService areYouSure, Container container)
{
    private readonly TournamentAreYouSureController _controller = container.Create<TournamentAreYouSureController>(eventId, views, states);
    private TournamentLiveOpAreYouSureAchievement? _achievement;

    public void Start()
    {
        container.BindInstance(_controller).As<ITournamentAreYouSureController>();
        _controller.LoadAsset();
        // The asset is read once, right after LoadAsset. If it isn't there by now, the event stays
        // out of the warning.
        if (views.AreYouSureV2Asset is not { } content)
            return;
        _achievement = container.Create<TournamentLiveOpAreYouSureAchievement>(eventId, data, content, states);
        areYouSure.RegisterToContentFlow(_achievement);
    }

    public void End()
    {
        _controller.Deinitialize();
        if (_achievement != null)
            areYouSure.UnRegisterToContentFlow(_achievement);
    }
}
