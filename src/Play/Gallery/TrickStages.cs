/*
 * Holds five small levels as text and builds the stage for a page name. Find looks among the
 * tricks first, then for the tools, then among the game's own levels. For a trick it returns a
 * function that passes a loader and a start action to LevelStage. The loader turns the plan into a
 * board through Compose, and the start action sets a hand to play it. Loading and starting take
 * their services from the running application, so looking up a name needs less than building its
 * stage.
 */
using Data;
using Modules.Booster.Scripts;
using Modules.Gift.Scripts;
using Modules.HoleGame.Runtime.Controllers;
using Modules.HoleGame.Runtime.Interfaces;
using Modules.HoleGame.Runtime.Serialization;
using Modules.Prebooster;
using Nelvora.Core.StartUp;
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

    /// <summary>
    /// One character of the map is one cell, and positions are written as column,row from zero at
    /// the top left: the @ stands at 2,3. The plans are parsed when the class is first used, so one
    /// that makes Parse throw takes all the tricks down with it.
    /// </summary>
    private static readonly LevelPlan Producers = LevelPlanFile.Parse("""
        name Producers
        floor sand
        goals duck

        map
        .....
        .....
        .....
        ..@..
        .....

        drawing
        cannon 1,1 3,1
        duck 0,0 4,0 0,3 4,3 ring 0.3 along
        soda 0,1.5 to 4,2 x15
        cone 2,0 ring 0.3
        """);

    /// <summary>
    /// The chests depend on each other. C takes 12 apples, and the 4x4 block has 16. D takes 24
    /// cookies, but only 16 lie on the board, so it needs the 10 that C gives: 16 + 10 = 26. Keep
    /// these sums in mind when changing a count. The empty line after "over" is a row too, and puts
    /// C and D on row 1.
    /// </summary>
    private static readonly LevelPlan Chests = LevelPlanFile.Parse("""
        name Chests
        floor grass
        goals tree

        map
        .....
        .....
        .....
        ..@..
        .....

        over

        .C.D

        locks
        C 12 apple gives 10 cookie 6 gift
        D 24 cookie gives 14 donut 3 crate

        drawing
        tree 0.5,0 3.5,0 0,2 4,2
        apple 0.7,3.3 block 4x4
        duck 3.3,3.3 ring 0.3 along
        cookie 0.5,4.2 to 3.5,4.2 x16
        ball 1,2.2 3,2.2 ring 0.3
        crate 4,3 pile 2x2
        """);

    /// <summary>
    /// The two empty lines after "over" put the gate AAA on row 2, right across the neck of the
    /// map, which is three cells wide. Without them it would lie elsewhere. The balls to collect
    /// are on row 0, behind the gate, while the apples that open it lie on row 4 beside the start:
    /// two blocks of 16 for the 12 that it takes.
    /// </summary>
    private static readonly LevelPlan Gates = LevelPlanFile.Parse("""
        name Gates
        floor grass
        goals ball

        map
        .....
        .....
         ...
        .....
        ..@..
        .....

        over


         AAA

        locks
        A 12 apple

        drawing
        ball 1,0 3,0 ring 0.35
        apple 1,4 3,4 block 4x4
        cookie 1,5 to 3,5 x10
        duck 0,3 4,3 ring 0.3 along
        """);

    /// <summary>Belts, a ferry and a cart.</summary>
    private static readonly LevelPlan Carrying = LevelPlanFile.Parse("""
        name Carrying
        floor plaza
        goals gift

        map
        .....
        .....
        .....
        .....



        .....
        ..@..

        over
        ooooo
        o...o
        o...o
        ooooo
          p
          p
          P
        .>>>>

        drawing
        gift 0,0 to 4,0 x5
        gift 2,3 4,1.5 0,1.5
        donut 0.5,3 to 3.5,3 x7
        cart 2,1.5 with cherry
        candy 0,7 to 4,7 x14
        cupcake 0.5,8 3.5,8 ring 0.3
        """);

    /// <summary>Coins, packs, hourglasses and an offer to swallow, with every pre-booster and the compass at work.</summary>
    private static readonly LevelPlan Prizes = LevelPlanFile.Parse("""
        name Prizes
        floor plaza
        goals cherry gift

        map
          ...
         .....
        .......
        ...@...
        .......
         .....
          ...

        drawing
        coin_m 2,2 4,4 ring 0.25 x3
        pack_m 4,2 2,4 ring 0.25 x2
        cherry 3,1 3,5 1.5,1.5 4.5,4.5 ring 0.3
        gift 3,0 3,6 0,3 6,3 ring 0.35
        candy 3,3 ring 1.2
        donut 1,3 5,3 ring 0.3
        """);

    /// <summary>For each page: the level that it loads, and what is started there.</summary>
    private static readonly Dictionary<string, (Func<StagedLevel> Load, Action Begun)> Tricks = new()
    {
        ["producers"] = (static () => Compose(Producers), Play),
        ["chests"] = (static () => Compose(Chests), Play),
        ["gates"] = (static () => Compose(Gates), Play),
        ["carrying"] = (static () => Compose(Carrying), Play),
        ["prizes"] = (LoadPrizes, UseCompass),
    };

    /// <summary>
    /// Lists the tricks alone, though Find also knows "tools" and the names of LevelStage.
    /// </summary>
    public static IEnumerable<string> Names => Tricks.Keys;

    /// <summary>A trick, one of the game's own levels, or the game itself with tools beside it.</summary>
    public static Func<SceneObject>? Find(string name) =>
        Tricks.TryGetValue(name, out var trick) ? () => LevelStage.Build(name, () => Task.FromResult(trick.Load()), trick.Begun)
        : name == "tools" ? DeveloperTools.Prepare()
        : LevelStage.Find(name);

    /// <summary>
    /// Works in two steps: the composer makes level data from the plan and the catalogue of items,
    /// and the serializer turns that into the board that the game plays. The cast throws if the
    /// serializer returns another kind of layout. The application's root container must exist by
    /// then.
    /// </summary>
    public static StagedLevel Compose(LevelPlan plan)
    {
        var level = new LevelComposer(new ItemContentProvider(GameHost.Current).Items).Compose(plan, 1);
        var board = new HoleGameLayoutDataSerializer(NelvoApplication.RootContainer.Resolve<ILogger>(), 1, 2)
            .Deserialize(LevelEditorBootstrapConstants.TestLevelIndex, level);
        return new StagedLevel(LevelEditorBootstrapConstants.TestLevelIndex, (HoleGameBoardLayoutData)board, Seconds);
    }

    /// <summary>
    /// Sets up the extra batteries, the rewarded gift of 50 coins and one magnet, and the
    /// pre-boosters, all before the board is composed, so that they are in place when the level
    /// begins.
    /// </summary>
    private static StagedLevel LoadPrizes()
    {
        var services = NelvoApplication.RootContainer;
        services.Resolve<IDlbBatteriesTreatmentProvider>().SetAdditionalAmount(2);
        services.Resolve<IHoleGameRewardedItemService>().InitializeService("rewarded_gift", GenericRewardsData.FromGifts(
            [new GiftData(50, 0, GiftType.Coin), new GiftData(1, (int)BoosterType.Magnet, GiftType.Booster)]));
        LevelExam.Fill(services.Resolve<IPreBoosterProviderContainer>());
        return Compose(Prizes);
    }

    /// <summary>
    /// The compass is used before the hand starts, so that it is at work from the first move.
    /// </summary>
    private static void UseCompass()
    {
        NelvoApplication.RootContainer.Resolve<IHoleGameBoosterController>().TryUseBooster(BoosterType.Compass, 0);
        Play();
    }

    /// <summary>
    /// Remembers the level state of this moment; the condition given to the hand becomes true once
    /// the controller holds another one. It must therefore be called when the level has begun, or
    /// the state remembered would be the one before it.
    /// </summary>
    private static void Play()
    {
        var game = NelvoApplication.RootContainer.Resolve<IHoleGameController>();
        var level = game.CurrentLevelState;
        LevelHand.For(GameHost.Current)!.Play(() => game.CurrentLevelState != level).Forget();
    }
}
