/*
 * Tests how games and accounts belong together when players sign in, change accounts, sign out or
 * lose the connection. Each call of Start makes a new device, while the backend is shared within a
 * test, so a second Start plays the part of another device. The game reaches the backend through
 * BadLine, which can swallow the answer to one path, whereas stopping the backend cuts off
 * everything. Tests note the user id, progress and coins, change the account through the buttons,
 * and compare. Where another device has to find a game, UntilAllIsSent must come before the first
 * one is disposed.
 */
using Core.Signal;
using Data.DataBaseNS;
using Modules.DavereVuvuvevido.Tournament.Scripts.UI;
using Modules.LiveEvent.Scripts;
using Nelvora.Core.Signals;
using Nelvora.Core.StartUp;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Inputs;
using Nelvora.Game.GameLoop.Restart;
using Nelvora.Game.Screens;
using Nelvora.Game.StartUp;
using Quillfen.Nelvora.Login;
using Quillfen.Nelvora.OfflineMode;
using Quillfen.Nelvora.States;
using Raylib_cs;
using RealtimeNotification.Runtime.Configuration;
using RealtimeNotification.Runtime.DeliveryGuarantee;

namespace Nelvora.Game.Tests.Login;

/// <summary>Tests the whole game with its backend, through its buttons.</summary>
public sealed class SignedInPlayerTests : IDisposable
{
    private const string GoogleLogin = "/api/v1/users/login/google";

    private readonly TestBackend _backend = new();
    /// <summary>
    /// Needs the backend's address, so it is created in the constructor, and it is disposed before
    /// the backend.
    /// </summary>
    private readonly BadLine _line;

    public SignedInPlayerTests() => _line = new BadLine(_backend.Address);

    private static UIContainer Screens => UIContainer.Instance!;

    public void Dispose()
    {
        _line.Dispose();
        _backend.Dispose();
    }

    [Fact]
    public void ThePlayerComesBackOnAnotherDevice_AndLeavesItAsItWas()
    {
        string player;
        using (var game = Start())
        {
            player = UserId;
            game.Account.SignIn("Anna");
            // A first sign-in keeps the id, since the guest's game becomes the account's game.
            Assert.Equal(player, UserId);
            (PlayerData.Progress, PlayerData.Coin) = (4, 777);

            Screens.screenManager!.OpenScreen(EnterCredentialsPopUp.ScreenName, new EnterCredentialsPopUpArguments(null, true, null));
            game.Host.Run(1);
            // A refused name leaves the popup open, so that the next Save can use the same field.
            Save(game, "  Idiot ");
            Assert.Contains("This name isn’t allowed", game.Finger.Texts());
            Save(game, "Mimi");
            Assert.Equal("Mimi", Credentials.GetPlayerName());
            // The second device can only find level, coins and name if they have left this one
            // before it is disposed.
            UntilAllIsSent(game);
        }
        using (var game = Start())
        {
            // Collects the sessions, because Add returns false for one that is already there. Each
            // change of the player has to begin a new session.
            var (guest, sessions) = (UserId, new HashSet<string> { Session });
            Assert.NotEqual(player, guest);
            (PlayerData.Progress, PlayerData.Coin) = (38, 1911);

            game.Account.Ask("Anna");
            game.Account.Answer("close");
            // Whoever closes the question remains a guest, and nothing of the account is kept.
            Assert.Equal((guest, false), (UserId, Accounts.HasState));

            game.Account.Ask("Anna");
            game.Account.Change(() => game.Account.Answer("Continue"));
            Assert.Equal((player, "Mimi", 4, 777), (UserId, Credentials.GetPlayerName(), PlayerData.Progress, PlayerData.Coin));
            Assert.True(Accounts.CanLogout(AuthProviders.GooglePlay));
            Assert.True(sessions.Add(Session));

            game.Account.Leave();
            // The guest's game has waited on this device and comes back with its own progress and
            // coins.
            Assert.Equal((guest, 38, 1911), (UserId, PlayerData.Progress, PlayerData.Coin));
            Assert.True(sessions.Add(Session));
        }
    }

    [Fact]
    public void AFirstSignInBeginsAnewWhereTheGameBelongsToSomebodyElse()
    {
        using var game = Start();
        var (papa, coins) = (UserId, PlayerData.Coin);
        game.Account.SignIn("Papa");
        (PlayerData.Progress, PlayerData.Coin) = (4, 777);
        game.Account.Leave();
        // The id stays the same after leaving, as no older guest's game waits here.
        Assert.Equal((papa, 4, 777), (UserId, PlayerData.Progress, PlayerData.Coin));

        // Saved so that it could wrongly pass to the next account, which the range below rules
        // out. The new game may have counted one attempt of its own, but not three.
        LevelOptionsData.Instance.model.attemptNumber = 3;
        LevelOptionsData.SaveData();
        game.Account.Ask("carl");
        game.Account.Change(() => game.Account.Answer("Continue"));
        Assert.NotEqual(papa, UserId);
        Assert.Equal((0, coins), (PlayerData.Progress, PlayerData.Coin));
        Assert.InRange(LevelOptionsData.Instance.model.attemptNumber, 0, 1);

        game.Account.Leave();
        Assert.Equal((papa, 4, 777), (UserId, PlayerData.Progress, PlayerData.Coin));
    }

    [Theory]
    [InlineData(0, "With this account you begin a new game.")]
    [InlineData(4, "Your account has its own game, at level 5.")]
    public void TheQuestionExplainsHowThePresentGameComesBack(int progress, string question)
    {
        using (var other = Start())
        {
            other.Account.SignIn("carl", AuthProviders.Facebook);
            // The question names the level to be played, which is one more than the progress: 4
            // gives level 5.
            PlayerData.Progress = progress;
            UntilAllIsSent(other);
        }
        using var game = Start();
        PlayerData.Progress = 4;
        // While this device's game has no account, it waits here for the sign-out. Once Papa owns
        // it, the same question has to name his account as the way back.
        Expect("The game of this device waits until you sign out.");
        game.Account.SignIn("Papa");
        Expect("To return to the current one, sign in to its account again.");

        void Expect(string wayBack)
        {
            game.Account.Ask("carl", AuthProviders.Facebook);
            game.Until(() => game.Finger.Sees("Continue"));
            Assert.True(game.Finger.Sees($"{question} {wayBack}"));
            // Declines, so that the second call finds the same game as before.
            game.Account.Answer("close");
        }
    }

    /// <summary>Mum has signed in on the child's tablet, and the next person to sign in may be either of them.</summary>
    [Fact]
    public void AGameWithAnAccountGetsAnotherOnlyWhenItsPlayerSaysSo()
    {
        string mum;
        using (var other = Start())
        {
            other.Account.SignIn("Mum");
            (mum, PlayerData.Progress) = (UserId, 4);
            UntilAllIsSent(other);
            // Needs no answer: Mum's other account joins the game she is playing, and the id
            // stays.
            other.Account.Ask("Mum", AuthProviders.Facebook);
            other.Until(static () => Accounts.Provider == AuthProviders.Facebook);
            Assert.Equal(mum, UserId);
        }
        using var game = Start();
        (var kid, PlayerData.Progress) = (UserId, 9);
        game.Account.Ask("Mum");
        game.Account.Change(() => game.Account.Answer("Continue"));

        // Mum's game is on the child's tablet now. Closing the question must leave it with her
        // alone, under the provider she used.
        game.Account.Ask("Kid", AuthProviders.Facebook);
        game.Account.Answer("close");
        Assert.Equal((mum, AuthProviders.GooglePlay), (UserId, Accounts.Provider));
        // Leaving brings back the child's own game, so the sign-in that follows goes to that one
        // and keeps its id.
        game.Account.Leave();
        game.Account.SignIn("Kid", AuthProviders.Facebook);
        Assert.Equal(kid, UserId);
    }

    [Fact]
    public void ClosingTheGameAtTheQuestionIsNoAgreement()
    {
        using (var other = Start())
            other.Account.SignIn("Anna");
        using var game = Start();
        var guest = UserId;
        game.Account.Ask("Anna");
        // The question has to be on the screen before the game dies. Otherwise, the test would
        // only show that an unfinished request is dropped.
        game.Until(() => game.Finger.Sees("Continue"));
        game.DieHere();
        game.End();
        game.Start();
        game.Until(IsInGame);
        Assert.Equal((guest, false), (UserId, Accounts.HasState));
    }

    [Fact]
    public void AfterAnAccountIsDeletedTheFormerGameReturnsAndAnySignInWorks()
    {
        using (var other = Start())
            other.Account.SignIn("Anna", AuthProviders.Facebook);
        using var game = Start();
        var guest = UserId;
        game.Account.Ask("Anna", AuthProviders.Facebook);
        game.Account.Change(() => game.Account.Answer("Continue"));
        Assert.NotEqual(guest, UserId);

        // The ticket becomes part of a query, so it is escaped.
        _backend.Post($"privacy-request/?ticket={Uri.EscapeDataString(User!.DeletionTicket)}", new { });
        // The game learns of the deletion when it starts again. It then has to fall back to the
        // guest, with both providers free for a new sign-in.
        game.Account.Change(static () => new RestartGameCommand("deleted").Execute());
        Assert.Equal((guest, true, true), (UserId, Accounts.CanLogin(AuthProviders.GooglePlay), Accounts.CanLogin(AuthProviders.Facebook)));
    }

    /// <summary>The connection breaks just after the player has changed the account, or when only the game itself is still missing.</summary>
    [Theory]
    [InlineData(false, false)]
    [InlineData(false, true)]
    [InlineData(true, false)]
    public void WithoutItsOwnGameAnAccountDoesntPlayAnotherPlayers(bool isGameMissing, bool isKilled)
    {
        using var game = Start();
        var coins = PlayerData.Coin;
        game.Account.SignIn("Papa");
        (PlayerData.Progress, PlayerData.Coin) = (4, 777);
        game.Account.Leave();

        game.Account.Ask("carl");
        // With true, the line breaks when the profile has been fetched, so only the game is
        // missing. With false, it breaks as soon as the token changes.
        ChangeOnBrokenLine(() => game.Account.Answer("Continue"), isGameMissing);
        Assert.Equal((0, coins), (PlayerData.Progress, PlayerData.Coin));
        // Signing out is tested with the early break only, and has to bring back Papa's game, not
        // carl's.
        ChangeOnBrokenLine(PlayersAccount.SignOutAndRestart, hasLoggedIn: false);
        Assert.Equal((4, 777), (PlayerData.Progress, PlayerData.Coin));

        void ChangeOnBrokenLine(Action begin, bool hasLoggedIn)
        {
            // Must happen at this very moment. Otherwise the game would also get the next answer.
            var (loggedIn, isOther) = (SignalBus.Get<OnProfileFetchedSignal>(), SignalBus.Get<OnAuthenticationTokenChangedSignal>());
            if (hasLoggedIn)
                loggedIn.Subscribe(BreakLine);
            else
                isOther.Subscribe(BreakLine);
            begin();
            game.Until(() => _backend.IsStopped);
            // Both are removed, whichever was subscribed, so that the next call starts without an
            // old handler.
            loggedIn.Unsubscribe(BreakLine);
            isOther.Unsubscribe(BreakLine);
            if (isKilled)
            {
                game.DieHere();
                game.End();
                game.Start();
            }
            // After three failures, the game starts offline for players who may play offline.
            for (var attempt = 0; attempt < (hasLoggedIn ? 1 : 4); attempt++)
                TryAgain(game);
            Assert.False(IsInGame());
            _backend.ComeBack();
            TryAgain(game);
            game.Until(IsInGame);
            game.Host.Run(1);
        }

        // After a sign-out, the game starts once more as the former player, to send the rest.
        void BreakLine()
        {
            // The signals also come in that additional start, when no change is under way.
            // Breaking the line there would test the wrong moment.
            if (NelvoApplication.RootContainer.Resolve<PlayerChange>().IsUnderWay)
                _backend.Stop();
        }
    }

    /// <summary>The player can't know whether the backend has accepted the sign-in. Everything played in the wrong game would be lost.</summary>
    [Theory]
    [InlineData(true, false)]
    [InlineData(true, true)]
    [InlineData(false, true)]
    public void AnUnansweredSignInIsCompletedAtTheNextStart(bool isHeard, bool isKilled)
    {
        using var game = Start();
        var (papa, coins) = (UserId, PlayerData.Coin);
        game.Account.SignIn("Papa");
        (PlayerData.Progress, PlayerData.Coin) = (4, 777);
        game.Account.Leave();

        game.Account.Ask("carl");
        game.Until(() => game.Finger.Sees("Continue"));
        game.Host.Run(1);
        // Nobody can leave a game that the backend doesn't have completely.
        UntilAllIsSent(game);
        // If the backend hears the request, it accepts the sign-in and only the answer is lost.
        // Otherwise it is stopped first, and the request never arrives.
        _line.Unanswered = GoogleLogin;
        if (!isHeard)
            _backend.Stop();
        game.Finger.Tap("Continue");
        // Waits for proof that the sign-in has got that far: either the answer has been swallowed,
        // or the game has already noted carl as its account.
        game.Until(() => isHeard ? _line.HasLost : AuthStateData.Instance.UserId == "carl");
        if (isKilled)
        {
            game.DieHere();
            game.End();
            game.Start();
        }
        // The game has to stay closed until the sign-in is settled, even after another try.
        // Otherwise, the player would go on in Papa's game.
        game.Until(() => !IsInGame());
        TryAgain(game);
        Assert.False(IsInGame());

        _line.Unanswered = null;
        if (!isHeard)
            _backend.ComeBack();
        TryAgain(game);
        game.Until(IsInGame);
        game.Host.Run(1);
        // Once the line works, carl begins a new game with the usual coins, and Papa's 777 aren't
        // taken along.
        Assert.Equal((0, coins), (PlayerData.Progress, PlayerData.Coin));
        Assert.True(Accounts.CanLogout(AuthProviders.GooglePlay));
        game.Account.Leave();
        Assert.Equal((papa, 4, 777), (UserId, PlayerData.Progress, PlayerData.Coin));
    }

    [Fact]
    public void WhatIsWonAfterSigningOutIsntLostWithTheGame()
    {
        using (var other = Start())
            other.Account.SignIn("Anna");
        using var game = Start();
        (var guest, PlayerData.Progress) = (UserId, 38);
        game.Account.Ask("Anna");
        game.Account.Change(() => game.Account.Answer("Continue"));
        var anna = UserId;
        // Signs out without a restart, so Anna's game is still running. What is won now can't be
        // sent, because the backend stops next.
        PlayersAccount.SignOut();
        _backend.Stop();
        (PlayerData.Progress, PlayerData.Coin) = (5, 900);
        game.DieHere();
        game.End();

        _backend.ComeBack();
        game.Start();
        game.Until(IsInGame);
        game.Host.Run(1);
        // The device starts as the guest again. Anna's last win has to reach the backend all the
        // same, which her next sign-in shows with 5 and 900.
        Assert.Equal((guest, 38), (UserId, PlayerData.Progress));
        game.Account.Ask("Anna");
        game.Account.Change(() => game.Account.Answer("Continue"));
        Assert.Equal((anna, 5, 900), (UserId, PlayerData.Progress, PlayerData.Coin));
    }

    [Fact]
    public void AfterAnUnansweredStartTheSameAccountSignsInAgain()
    {
        using var game = Start();
        game.Account.SignIn("Papa");
        (var papa, PlayerData.Progress) = (UserId, 4);
        game.End();
        _line.Unanswered = GoogleLogin;
        game.Start();
        // A lost answer at the start doesn't keep the player out: the game runs, but without being
        // signed in, so CanLogin is true.
        game.Until(IsInGame);
        Assert.True(_line.HasLost);
        Assert.True(Accounts.CanLogin(AuthProviders.GooglePlay));

        _line.Unanswered = null;
        // No question comes, since the account already owns this game, and so the id and the
        // progress stay.
        game.Account.Ask("Papa");
        game.Until(static () => Accounts.CanLogout(AuthProviders.GooglePlay));
        Assert.Equal((papa, 4), (UserId, PlayerData.Progress));
    }

    private static void TryAgain(WholeGame game)
    {
        // Ends as soon as the game runs or the button could be tapped, since TryTap reports
        // whether it has tapped. The short run afterwards lets the tap take effect before a caller
        // looks again.
        game.Until(() => IsInGame() || game.TryTap("Try again"));
        game.Host.Run(0.2f);
    }

    /// <summary>
    /// Null as long as there is no root context, and UserId is empty then.
    /// </summary>
    private static IUserInfo? User => NelvoApplication.RootContext?.Container.Resolve<IUserInfo>();
    private static string UserId => User?.UserId ?? "";
    private static IPlayerCredentialsService Credentials => NelvoApplication.RootContainer.Resolve<IPlayerCredentialsService>();

    private static IAuthService Accounts => NelvoApplication.RootContainer.Resolve<IAuthService>();

    /// <summary>A run that continues this session repeats its last messages.</summary>
    private static string Session => NelvoApplication.RootContainer.Resolve<IWebSocketConfiguration>().Headers["X-Session-Id"];

    private static void Save(WholeGame game, string name)
    {
        game.Finger.Tap("pencil");
        game.Host.Run(0.1f);
        // Clears the old name, up to 16 characters of it. Each press gets a frame of its own, so
        // that none is missed.
        for (var i = 0; i < 16; i++)
        {
            game.Host.Part<KeyInput>().Press(KeyboardKey.Backspace);
            game.Host.RunFrame(0.02f);
        }
        game.Account.Type(name);
        game.Finger.Tap("Save");
        game.Host.Run(0.2f);
    }

    /// <summary>
    /// Both have to be empty: the list of states that changed since they were sent, and the buffer
    /// of messages that still wait for delivery.
    /// </summary>
    private static void UntilAllIsSent(WholeGame game) =>
        game.Until(static () => StatesVersionData.Instance.model is var versions && !versions.Versions.Keys.Any(versions.IsUnsent)
            && !NelvoApplication.RootContainer.Resolve<IWebSocketDeliveryGuaranteeService>().GetBuffer().Any());

    /// <summary>
    /// The screen manager is required too, because tests open screens as soon as this is true.
    /// </summary>
    private static bool IsInGame() => GameScenes.IsInGame(GameHost.Current) && Screens.screenManager != null;

    /// <summary>Starts the game on a new device, which exists until it is disposed.</summary>
    private WholeGame Start()
    {
        var game = new WholeGame { Backend = _line.Address };
        game.Start();
        game.Until(IsInGame);
        return game;
    }
}
