/*
 * Leads a player with progress 4 through the terms, the notification and the age questions and
 * checks when they appear again. xUnit creates the class anew for each test, so each has its own
 * backend and game. Within a test, End and another start play the same player's next visit, while
 * posts to the backend change its configuration in between. Accept, AnswerOutside and WaitForLobby
 * wait for their screen first, so they must be called in the order in which the game asks.
 */
using Data.DataBaseNS;
using Modules.LegalPermissions.Scripts;
using Nelvora.Engine.Devices;
using Nelvora.Game.GameLoop.Restart;
using Nelvora.Game.Outside.Devices;
using Nelvora.Game.Screens;

namespace Nelvora.Game.Tests.StartUp;

/// <summary>Questions that a player must answer before the lobby opens.</summary>
public sealed class GatesTests : IDisposable
{
    private readonly TestBackend _backend = new();
    private readonly WholeGame _game;

    public GatesTests() => _game = new WholeGame(static () => PlayerData.Progress = 4) { Backend = _backend.Address, AsksForTerms = true };

    public void Dispose()
    {
        // The game goes first, as it may still be talking to the backend.
        _game.Dispose();
        _backend.Dispose();
    }

    [Fact]
    public void TermsAreAcceptedOnce_AndAgainWhenTheyHaveChanged()
    {
        _game.Start();
        Accept("Welcome!");
        WaitForLobby();
        _game.AssertTold("notification_permission_flow_started", "notification_permission_new_device_id", "notification_permission_authorized");

        _game.End();
        // Reaches the lobby without Accept: the terms stay accepted over a restart.
        _game.OpenLobby();

        _game.End();
        _backend.Post("configuration-values", new { path = "client.pp_version", value = 3 });
        _backend.Post("configuration-values", new { path = "client.toc_version", value = 3 });
        _game.Start();
        // Both versions were raised, so the two documents are asked for one after the other, under
        // their own titles and without the welcome.
        Accept("Privacy Policy");
        Accept("Terms of Service");
        WaitForLobby();
    }

    [Fact]
    public void AdvertisersIdOfThePlayerIsReadOnlyWithConsent()
    {
        const string id = "6d92078a-8246-4ba4-ae5b-76104861e7dc";
        _game.Start();
        _game.Host.Part<AdvertisingIdClient>().Id = id;
        _game.Until(() => _game.Finger.Sees("Welcome!"));
        // The id is available from the device by now, so it must be missing because consent is,
        // not because there is nothing to read.
        Assert.NotEqual(id, LegalPermissionsUtil.CachedAdvertisingIdentifier);
        Accept("Welcome!");
        WaitForLobby();
        Assert.Equal(id, LegalPermissionsUtil.CachedAdvertisingIdentifier);
    }

    [Fact]
    public void InSomeCountriesAnOutsidePageChecksThePlayersAge()
    {
        _backend.Post("configuration-values", new { path = "client.country", value = "BR" });
        _game.Start();
        _game.Until(() => _game.Finger.Sees("Welcome!"));
        _game.Finger.Tap("I agree to the Terms of Service.");
        _game.Host.Run(0.2f);
        // Just one of the two boxes is ticked, so this tap must have no effect, and TryTap
        // tolerates a button that can't be tapped.
        _game.Finger.TryTap("Accept");
        _game.Host.Run(0.2f);
        Assert.True(_game.Finger.Sees("Welcome!"));
        _game.Finger.Tap("I agree to the Privacy Policy.");
        _game.Host.Run(0.2f);
        Accept("Welcome!");
        AnswerOutside("MINOR");
        _game.Until(() => _game.Finger.Sees("Not yet!"));

        _game.End();
        _game.Start();
        // The refused player is asked for the age again, but not for the terms. After this answer
        // the last start asks nothing.
        AnswerOutside("AGE_NOT_RESTRICTED");
        WaitForLobby();

        _game.End();
        _game.OpenLobby();
    }

    [Fact]
    public void LeavingInsteadOfAnsweringCausesNoError()
    {
        _game.Start();
        _game.Until(() => _game.Finger.Sees("Welcome!"));
        // Restarts while the question is still open. It must come back, and the abandoned one must
        // not log an error.
        new RestartGameCommand("test").Execute();
        _game.Host.Run(0.5f);
        _game.Until(() => _game.Finger.Sees("Welcome!"));
        Assert.Empty(_game.Errors);
    }

    private void Accept(string title)
    {
        _game.Until(() => _game.Finger.Sees(title));
        _game.Finger.Tap("Accept");
        _game.Host.Run(0.5f);
    }

    private void AnswerOutside(string status)
    {
        _game.Until(() => _game.Finger.Sees("How old are you?"));
        _game.Finger.Tap("Continue");
        _game.Until(() => _game.Host.Part<DeviceServices>().Opened != null);
        // Plays the outside page: the status is posted to the path that the game has just opened,
        // which tells the backend whose check it is.
        _backend.Post(_game.Host.Part<DeviceServices>().Opened!.AbsolutePath, new { status });
    }

    private void WaitForLobby() => _game.Until(static () => UIContainer.Instance?.screenManager?.Peek()?.GetName() == ScreenManager.LobbyScreen);
}
