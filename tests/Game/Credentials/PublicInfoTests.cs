/*
 * Checks how a player gets a name and a picture, both in the service that asks for them and on the
 * screens where they are chosen. The test class itself acts as the action sequencer and the perks
 * service, so a question put to the service waits in _queue until a test runs or cancels it. The
 * screen tests add a sample view to the host's world, let some frames pass, tap by label and then
 * read the panel or the saved model. Signals and services are reached statically, so what a test
 * leaves there has to be taken away again.
 */
using Modules.DavereVuvuvevido.Tournament.Scripts.UI;
using Modules.LiveEvent.Scripts;
using Modules.UI.Settings.Scripts;
using Nelvora.Core.Signals;
using Nelvora.Core.StartUp;
using Nelvora.Engine.Inputs;
using Nelvora.Game.Credentials.Samples;
using Nelvora.Game.Gallery;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.Login;
using Quillfen.Nelvora.Perks.Runtime;
using Quillfen.Nelvora.PlayerUIPublicInfo;
using Quillfen.Nelvora.PlayerUIPublicInfo.Runtime;
using Raylib_cs;

namespace Nelvora.Game.Tests.Credentials;

public sealed class PublicInfoTests : IDisposable, IActionSequencerService, IPerksService
{
    private readonly ScreenHost _host = new();
    private readonly List<IAction> _queue = [];

    public void Dispose()
    {
        // ServiceLocator is static: what stayed in it would reach the next test.
        ServiceLocator.Clear();
        _host.Dispose();
    }

    [Fact]
    public void APlayerIsAskedOnceAtATime_AndTheFirstNameIsNews()
    {
        var credentials = IdleService.Around(new LiveEventCredentialsDataSaveLoad()).Create<PlayerCredentialsService>();
        var service = new PlayerUIPublicInfoService(this, this, credentials);
        List<object?> news = [];
        void Note(string? source) => news.Add(source);
        SignalBus.Get<OnCredentialsEnteredSignal>().Subscribe(Note);
        service.OnCredentialsUpdated += isEntered => news.Add(isEntered);
        service.InitializeAsync();
        try
        {
            service.OpenCredentialsPopup("race", 1);
            // The first question still waits, so this one must not be queued, although its source
            // differs.
            service.OpenCredentialsPopup("league", 1);
            // There is no screen to open, so it counts as closed.
            Assert.Single(_queue).Run();
            service.OpenCredentialsPopup("league", 1);
            // The credentials change twice, but the signal may bring its source just once: the
            // list below holds a single "league".
            credentials.UpdateCredentials("Mimi", 2);
            credentials.UpdateCredentials("Mimi", 3);
            _queue[1].Run();
            Assert.Equal([false, "league", true], news);
        }
        finally
        {
            // Done in finally, so that a failed check leaves no listener on the static bus.
            service.DeinitializeAsync();
            SignalBus.Get<OnCredentialsEnteredSignal>().Unsubscribe(Note);
        }
    }

    /// <summary>Players without a name can't join a race.</summary>
    [Fact]
    public void TheQuestionIsPostponed_IfThePlayerLeavesTheLobbyBefore()
    {
        var credentials = IdleService.Around(new LiveEventCredentialsDataSaveLoad()).Create<PlayerCredentialsService>();
        var service = new PlayerUIPublicInfoService(this, this, credentials);
        service.OpenCredentialsPopup("race", 1);
        // Cancelling must free the service to ask again. Without it the second request would be
        // dropped, as in the test above, and the queue would hold one action.
        _queue[0].Cancel();
        service.OpenCredentialsPopup("race", 1);
        Assert.Equal(2, _queue.Count);
    }

    /// <summary>
    /// With the perk active, -1 and 0 both become frame 1, while a frame the player has chosen,
    /// such as 3, stays.
    /// </summary>
    [Theory]
    [InlineData(-1, 1)]
    [InlineData(0, 1)]
    [InlineData(3, 3)]
    public void TheGoldenPerkShowsItsFrameWhereThereIsNoOther(int stored, int shown)
    {
        var credentials = IdleService.Around(new LiveEventCredentialsDataSaveLoad()).Create<PlayerCredentialsService>();
        credentials.SetPlayerFrameIndex(stored);
        Assert.Equal(shown, new PlayerUIPublicInfoService(this, this, credentials).PlayerUIInfoData.AvatarFrameIndex);
    }

    [Fact]
    public void TheSocialPictureIsTheFirstToChoose()
    {
        _host.Game.World.Add(CredentialsSamples.Profile());
        _host.Run(0.5f);
        Assert.Equal((3, false), (Icons.SelectedIconId, _host.Shows("avatar 1000")));

        _host.Game.World.Find<SampleAccount>()!.Provider = AuthProviders.Facebook;
        LiveEventCredentialsData.Instance.model.AvatarUrl = "http://pictures/mimi";
        // The provider and the picture's address are set before this signal, because the panel
        // chooses anew when it hears it.
        SignalBus.Get<AuthButtonCompletedSignal>().Invoke(AuthProviders.Facebook, true);
        _host.Run(0.1f);
        Assert.Equal((1000, false), (Icons.SelectedIconId, _host.Shows("Use my Facebook picture")));

        // The chosen icon belongs to an event that is over.
        (LiveEventCredentialsData.Instance.model.ShouldUseSocialAvatar, LiveEventCredentialsData.Instance.model.iconId) = (false, 25);
        // No frame runs before the check, so the panel must choose within this call. With the
        // social picture off and icon 25 not on offer, it falls back to 0.
        SignalBus.Get<AuthButtonCompletedSignal>().Invoke(AuthProviders.Facebook, true);
        Assert.Equal(0, Icons.SelectedIconId);
    }

    [Fact]
    public void CancellingTheSignInKeepsTheChosenNameAndPicture()
    {
        _host.Game.World.Add(CredentialsSamples.Profile());
        _host.Run(0.5f);
        _host.Tap("avatar 5");
        _host.Tap("pencil");
        // The letters are added to the sample's name: "Mimi" becomes "Mimiko", which is not saved
        // yet when the sign-in starts.
        _host.Game.Part<KeyInput>().Type("ko");
        _host.Run(0.1f);
        _host.Tap("Use my Facebook picture");
        Assert.True(_host.Shows("wheel"));
        _host.Tap("close");
        Assert.Equal((5, true, false), (Icons.SelectedIconId, _host.Shows("Mimiko"), _host.Shows("wheel")));
    }

    [Fact]
    public void ANewPictureLeavesTheAccountsLongNameWhole()
    {
        // Longer than a usual name and with an emoji, which typing would lose (see the test of
        // typed names). Saving a new picture must therefore not send the name through the same
        // filter.
        const string name = "Maximiliane Schmidt-Oberhauser 🙂";
        _host.Game.World.Add(CredentialsSamples.Profile());
        LiveEventCredentialsData.Instance.model.name = name;
        _host.Run(0.5f);
        _host.Tap("avatar 5");
        _host.Tap("Save");
        Assert.Equal((name, 5), (LiveEventCredentialsData.Instance.model.name, LiveEventCredentialsData.Instance.model.iconId));
    }

    /// <summary>
    /// In the first row the emoji, the space and the Thai letter fall away and "Mi" is left. In the
    /// second nothing visible remains, so the former name is kept.
    /// </summary>
    [Theory]
    [InlineData("🙂 กMi", "Mi")]
    [InlineData("🙂 \u200B\u3164", "Mimi")]
    public void ANameIsWhatCanBeSeen(string typed, string saved)
    {
        _host.Game.World.Add(CredentialsSamples.Profile());
        _host.Run(0.5f);
        _host.Tap("pencil");
        // Empties the field with one Backspace for each letter of the sample's name. The frames
        // between let each press count by itself.
        for (var letter = 0; letter < "Mimi".Length; letter++)
        {
            _host.Game.Part<KeyInput>().Press(KeyboardKey.Backspace);
            _host.Run(0.05f);
        }
        _host.Game.Part<KeyInput>().Type(typed);
        _host.Run(0.1f);
        _host.Tap("Save");
        Assert.Equal(saved, LiveEventCredentialsData.Instance.model.name);
    }

    [Fact]
    public void AFailedSignInIsTriedAgainWithTheSameProvider()
    {
        List<(AuthProviders, string)> tries = [];
        void Note(AuthProviders provider, string source) => tries.Add((provider, source));
        SignalBus.Get<AuthButtonLoginSignal>().Subscribe(Note);
        _host.Game.World.Add(LogInFailedPopUp.Sample());
        _host.Run(0.5f);
        Assert.True(_host.Shows("Facebook sign-in failed."));
        _host.Tap("Try again");
        _host.Run(0.5f);
        // Unsubscribed before the check, so that a wrong list does not leave the listener behind.
        // The half second before it gives a doubled signal time to show up.
        SignalBus.Get<AuthButtonLoginSignal>().Unsubscribe(Note);
        Assert.Equal([(AuthProviders.Facebook, "login failed popup")], tries);
    }

    /// <summary>
    /// Looked up at each use, so it needs a sample in the world that holds the panel.
    /// </summary>
    private CredentialsIconSelectionPanel Icons => _host.Game.World.Find<CredentialsIconSelectionPanel>()!;

    bool IPerksService.IsPerkActive(PerkType perkType) => true;

    /// <summary>
    /// Keeps the action without running it: the tests decide when its turn comes.
    /// </summary>
    void IActionSequencerService.AddAction(SequenceKind sequenceKind, IAction action) => _queue.Add(action);
    void IActionSequencerService.ChangeSequenceKind(SequenceKind sequenceKind) { }
    bool IActionSequencerService.IsActiveActionsInSequence(SequenceKind sequenceKind) => false;
    void IActionSequencerService.CancelActionsInSequence(SequenceKind sequenceKind) { }
    void IActionSequencerService.Pause(object obj) { }
    void IActionSequencerService.Resume(object obj) { }
}
