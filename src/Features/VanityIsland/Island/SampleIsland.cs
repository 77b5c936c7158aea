/*
 * Builds made-up islands so that popups can be looked at without a running event. With fills the
 * view data from the number of things already built, and Open puts the given views on one screen
 * beside an Opener. Once started, that component hands every view the same data and shows it.
 */
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.Promotions.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.VanityIsland.Runtime;

/// <summary>Islands for the gallery, in different stages of completion.</summary>
internal static class SampleIsland
{
    /// <summary>
    /// The order counts: each three in a row form a stage, and prices rise along the list.
    /// </summary>
    private static readonly (string Name, string Template)[] Things =
    [
        ("garden", "IslandGarden"), ("harbour", "IslandHarbour"), ("bakery", "IslandBakery"),
        ("windmill", "IslandWindmill"), ("treehouse", "IslandTreehouse"),
        ("carousel", "IslandCarousel"), ("balloon", "IslandBalloon"), ("lighthouse", "IslandLighthouse"), ("ferrisWheel", "IslandFerrisWheel"),
    ];

    /// <summary>One view in front of the other, as in the game.</summary>
    public static SceneObject Open(int built, params PopupViewBase[] views)
    {
        var screen = Screen([.. views.Select(static view => view.SceneObject)]);
        return screen.Add(new SceneObject("Opener").With(new Opener(With(built), views)));
    }

    public static VanityIslandViewData With(int built)
    {
        const int perStage = 3;
        var island = new VanityIslandViewData
        {
            Id = "sample",
            GrandPrizeRewards = new([new GenericRewardChestData("chest", "special", [Coins(1000)])]),
        };
        island.Sections = [.. Things.Chunk(perStage).Select((things, stage) =>
        {
            // The number of things in earlier stages. With 4 built, stage 1 (counted from 0) has 3
            // before it: its first thing is built (3 < 4), its second is not (4 < 4 fails), and
            // the stage is incomplete (6 <= 4 fails). That second thing costs 20 + 10 * (3 + 1) =
            // 60.
            var before = stage * perStage;
            return new VanityIslandSectionViewData(
                new([Coins(100 * (stage + 1)), new GenericRewardData(GenericRewardData.Basic, 4, 0, stage + 1)]),
                [.. things.Select((thing, i) => new VanityIslandItemViewData(
                    i, thing.Name, 20 + 10 * (before + i), before + i < built, new AddressableAsset(thing.Template)))],
                before + perStage <= built);
        })];
        island.Tokens.Value = 124;
        island.TimeLeft.Value = TimeSpan.FromDays(6.4);
        island.BadgeIndicatorEnabled.Value = built < Things.Length;
        return island;
    }

    private static GenericRewardData Coins(int amount) => new(GenericRewardData.Basic, 0, 4, amount);

    private sealed class Opener(VanityIslandViewData data, PopupViewBase[] views) : Component
    {
        protected override void OnStart()
        {
            foreach (var view in views)
            {
                ((IPopupDataInitializable<VanityIslandViewData>)view).Initialize(data);
                view.ShowAsync().Forget();
            }
        }
    }
}
