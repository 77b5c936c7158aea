using Data.DataBaseNS;
using Nelvora.Game.GameLoop;
using Nelvora.Game.GameLoop.Effects;
using Nelvora.Game.Outside;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.Cheats.SlackReporter;
using Quillfen.Nelvora.Login;
using UI.ScreenNS.SettingsNs;

namespace Quillfen.Nelvora.Cheats.SlackReporter
{
    /// <summary>Sent when a tester wants to send the player's data to the developers.</summary>
    public sealed class SendUserDataClickedSignal : Signal;
}

namespace Nelvora.Game.Gallery.Developers
{
    /// <summary>The tools that belong to no feature.</summary>
    public sealed class GameToolsInstaller : IDeveloperInstaller
    {
        public void InstallBindings(Container container)
        {
            container.Bind<UserDataTool>().AsInterfaces().Single();
            container.Bind<LevelManagerTool>().AsInterfaces().Single();
            container.Bind<WelcomeTool>().AsInterfaces().Single();
            container.Bind<HandTool>().AsInterfaces().Single();
        }
    }

    /// <summary>Sends the player's id and progress to the developers. "./play --gallery outsideCalls" shows the data.</summary>
    public sealed class UserDataTool(OutsideServices outside, IUserInfo user) : GameService, IDeveloperTool
    {
        public string Name => "Send my data";

        public override Task InitializeAsync()
        {
            Listen<SendUserDataClickedSignal>(Send);
            return Task.CompletedTask;
        }

        public void Open(SceneObject place) => SignalBus.Get<SendUserDataClickedSignal>().Invoke();

        private void Send() => outside.Report("slack", "user data", new
        {
            user.UserId,
            Level = PlayerData.Progress + 1,
            Coins = PlayerData.Coin,
            Sessions = PlayerData.SessionCount,
            Lives = LifeSystemData.CurrentLifeCount,
        });
    }

    /// <summary>Switches the level manager for the next level. The other manager reports each step of a win.</summary>
    public sealed class LevelManagerTool : IDeveloperTool
    {
        private const string Usual = "HoleGameLevelManager", Other = "LifeSystemLevelManager";

        public string Name => "Other level manager";

        public void Open(SceneObject place)
        {
            var games = GameStateManager.Instance!;
            games.holeGameLevelManagerSo = games.holeGameLevelManagerSo == Usual ? Other : Usual;
            UIContainer.Instance!.warningNotificationManager.NotifyWarnMessage(games.holeGameLevelManagerSo);
        }
    }

    /// <summary>Shows the question for new players. The account's window opens over it.</summary>
    public sealed class WelcomeTool : IDeveloperTool
    {
        public string Name => "Welcome popup";
        public void Open(SceneObject place) => place.Add(new FacebookConnectPopup().SceneObject);
    }

    /// <summary>Shows where the screen is touched, for films and shared screens.</summary>
    public sealed class HandTool : IDeveloperTool
    {
        private SceneObject? _hand;

        public string Name => "Show my finger";

        public void Open(SceneObject place)
        {
            if (_hand is { } shown)
                shown.Active = !shown.Active;
            else
                place.Add(_hand = new HandCursorView().SceneObject);
        }
    }
}
