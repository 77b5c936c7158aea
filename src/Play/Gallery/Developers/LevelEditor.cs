using Data.DataBaseNS;
using Levels;
using Modules.DailyReward.Scripts;
using Nelvora.Core.StartUp;
using Nelvora.Game.HoleGame.Composing;
using ProfileCheat;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.OfflineMode;
using Utilies;
using Utilies.SharedUtilities;
using DeviceClock = Core.DeviceClock;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Gallery.Developers;

/// <summary>
/// Lists the levels by number. A tap starts one in the real game, for a player who has come that far, and afterwards this list is back.
/// </summary>
public sealed class LevelEditor : Component
{
    public const string Entry = "levelEditor";

    private readonly RecyclingList<int> _list;

    private LevelEditor() => Screen(
        DaySky(),
        Panel(PopupWidth, 2180,
            _list = List(922, 2010, 132, static () => new LevelRow()).Top(130),
            Ribbon(TestLevelService.ReturnedFromLobby ? "Welcome back" : "Levels", PopupWidth - 40).Top(-76)).At(0, -40))
        .With(this);

    /// <summary>Opens the list. The game itself begins with the first level that is tried.</summary>
    public static void Start(GameHost host)
    {
        Core.StartUp.StartUp.HookInto(host, static () => LevelEditorBootstrap.EditorLevelTest);
        Define(host);
        host.Start();
    }

    internal static void Define(GameHost host) =>
        host.Part<SceneSwitcher>().Define(new SceneDefinition(LevelEditorBootstrap.LevelEditorSceneName, Build));

    protected override void OnStart() => _list.SetItems([.. Enumerable.Range(1, LevelPlans.All.Count)]);

    private static SceneObject Build()
    {
        ServiceLocator.Clear();
        GameHost.Current.World.Add(new LevelEditorBootstrap().SceneObject);
        return new LevelEditor().SceneObject;
    }

    private static void Play(int level, bool boosterSelection)
    {
        GameHost.Current.Part<DeveloperProfile>().PutInPlace = () =>
        {
            PlayerData.Progress = level - 1;
            // A stored list from the backend begins at the player's former level, so it is deleted.
            NelvoApplication.RootContainer.Resolve<IOfflineStorageService>()
                .SaveDataAsync<LevelStateData?>(OfflineStorageType.LevelStateData, data: null)
                .Forget();
            // Otherwise, the day's gifts would open before the level.
            DailyRewardData.Instance.model.lastClaimedCycleEndDateTime = DeviceClock.UtcNow.AddDays(1);
            DailyRewardData.SaveData();
        };
        TestLevelService.DispatchTestLevel(LevelPlans.All[level - 1].GoalIds.Length, boosterSelection);
    }

    /// <summary>A row of the list. It starts its level at once, or lets the developer choose boosters first.</summary>
    private sealed class LevelRow : Component, IRow<int>
    {
        private readonly LocalizedText _name;
        private int _level;

        public LevelRow() => Pressable(
            Card(
                Cream, 922, 118, _name = Label("", LargeInk, 560, align: -1).Left(44),
                IconButton("lightning", () => Play(_level, boosterSelection: true), Orange, 96).Right(130), Icon("next", 60).Right(34)),
            "level", () => Play(_level, boosterSelection: false)).SceneObject.With(this);

        public void SetData(int item)
        {
            _level = item;
            _name.SetNonLocalizedText($"{item}  {LevelPlans.All[item - 1].Name}");
        }
    }
}
