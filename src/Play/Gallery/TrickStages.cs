using Data;
using Modules.Booster.Scripts;
using Modules.Gift.Scripts;
using Modules.HoleGame.Runtime.Controllers;
using Modules.HoleGame.Runtime.Interfaces;
using Modules.HoleGame.Runtime.Serialization;
using Modules.Prebooster;
using Nelvora.Core.StartUp;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Autoplay;
using Nelvora.Game.Gallery.Developers;
using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.HoleGame.Composing;
using Nelvora.Game.HoleGame.Levels;
using Nelvora.Game.Levels;
using Quillfen.Nelvora.Rewards.Runtime;
using Utilies.SharedUtilities;

namespace Nelvora.Game.Gallery;

/// <summary>Little levels that each show one trick of the board. A hand plays them.</summary>
public static class TrickStages
{
    private const int Seconds = 120;

    private static readonly LevelPlan Producers = new(
        "Producers", "sand", "coin soda duck cone crate tree", "duck", """
        A...A
        .n.n.
        .....
        A.@.A
        .....
        """);

    private static readonly LevelPlan Chests = new(
        "Chests", "grass", "coin apple duck ball crate tree", "tree", """
        .....
        .....
        1...A
        00@00
        .000.
        """)
    {
        Over = """

        .C.D
        """,
        Locks = "C 12 apple gives 10 coin 6 gift, D 24 coin gives 14 donut 3 crate",
    };

    private static readonly LevelPlan Gates = new(
        "Gates", "grass", "coin apple duck ball", "ball", """
        .A.A.
        .....
         000
        1...1
        00@00
        .000.
        """)
    {
        Over = """


         AAA
        """,
        Locks = "A 12 apple",
    };

    /// <summary>Belts, a ferry and a cart.</summary>
    private static readonly LevelPlan Carrying = new(
        "Carrying", "plaza", "candy cherry donut cupcake gift ball crate", "gift", """
        11A11
        1...A
        A.c.1
        1111A



        .0000.
        ..@...
        """)
    {
        Over = """
        ooooo
        o...o
        o...o
        ooooo
          p
          p
          P
        .>>>>
        """,
    };

    /// <summary>Coins, packs, hourglasses and an offer to swallow, with every pre-booster and the compass at work.</summary>
    private static readonly LevelPlan Prizes = new(
        "Prizes", "plaza", "candy coin donut duck ball crate", "cherry gift", """
          1B1
         0A1A0
        1s0.0e1
        B0.@.0B
        1e0.0s1
         0A1A0
          1B1
        """);

    /// <summary>What each page puts on the board, and what happens then.</summary>
    private static readonly Dictionary<string, (Func<StagedLevel> Load, Action Begun)> Tricks = new()
    {
        ["producers"] = (static () => Compose(Producers), Play),
        ["chests"] = (static () => Compose(Chests), Play),
        ["gates"] = (static () => Compose(Gates), Play),
        ["carrying"] = (static () => Compose(Carrying), Play),
        ["prizes"] = (LoadPrizes, UseCompass),
    };

    public static IEnumerable<string> Names => Tricks.Keys;

    /// <summary>A trick, one of the game's own levels, or the game itself with tools beside it.</summary>
    public static Func<SceneObject>? Find(string name) =>
        Tricks.TryGetValue(name, out var trick) ? () => LevelStage.Build(name, () => Task.FromResult(trick.Load()), trick.Begun)
        : name == "tools" ? DeveloperTools.Prepare()
        : LevelStage.Find(name);

    private static StagedLevel Compose(LevelPlan plan)
    {
        var level = new LevelComposer(new ItemContentProvider(GameHost.Current).Items).Compose(plan, 1);
        var board = new HoleGameLayoutDataSerializer(NelvoApplication.RootContainer.Resolve<ILogger>(), 1, 2).Deserialize(LevelEditorBootstrapConstants.TestLevelIndex, level);
        return new StagedLevel(LevelEditorBootstrapConstants.TestLevelIndex, (HoleGameBoardLayoutData)board, Seconds);
    }

    private static StagedLevel LoadPrizes()
    {
        var services = NelvoApplication.RootContainer;
        services.Resolve<IDlbBatteriesTreatmentProvider>().SetAdditionalAmount(2);
        services.Resolve<IHoleGameRewardedItemService>().InitializeService("rewarded_gift", GenericRewardsData.FromGifts(
            [new GiftData(50, 0, GiftType.Coin), new GiftData(1, (int)BoosterType.Magnet, GiftType.Booster)]));
        var preBoosters = services.Resolve<IPreBoosterProviderContainer>();
        preBoosters.InitializePreBoosterLookUp([.. PreboosterInventoryService.Kinds]);
        foreach (var kind in PreboosterInventoryService.Kinds)
            preBoosters.Add(kind, PreBoosterSource.Inventory);
        return Compose(Prizes);
    }

    private static void UseCompass()
    {
        NelvoApplication.RootContainer.Resolve<IHoleGameBoosterController>().TryUseBooster(BoosterType.Compass, 0);
        Play();
    }

    private static void Play()
    {
        var game = NelvoApplication.RootContainer.Resolve<IHoleGameController>();
        var level = game.CurrentLevelState;
        LevelHand.For(GameHost.Current)!.Play(() => game.CurrentLevelState != level).Forget();
    }
}
