using Modules.Booster.Scripts;
using Modules.Gift.Scripts;
using Nelvora.Engine.Views;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Common.Common;
using Quillfen.Nelvora.Rewards.Runtime.Modules.Rewards.Runtime.View;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.Rewards.Runtime;

/// <summary>Knows which look belongs to which reward. All gifts share one look: a picture with a number.</summary>
public sealed class RewardViewsRegistry
{
    private static readonly HashSet<GiftDataKey> Items =
    [
        .. new[]
        {
            GiftType.Coin, GiftType.Life, GiftType.LimitlessLife, GiftType.MultiplierBy2, GiftType.Ticket,
            GiftType.VanityTokenCurrency, GiftType.Hammer, GiftType.DynamicCurrency, GiftType.Card, GiftType.Pack,
        }.Select(static kind => new GiftDataKey(kind, 0)),
        .. Enum.GetValues<BoosterType>().SelectMany(
            static booster => new GiftDataKey[] { new(GiftType.Booster, (int)booster), new(GiftType.LimitedBooster, (int)booster) }),
        .. Enum.GetValues<PreBoosterKind>().Where(static kind => kind != PreBoosterKind.None)
            .SelectMany(static kind => new GiftDataKey[] { new(GiftType.NewPrebooster, (int)kind), new(GiftType.NewLimitedPrebooster, (int)kind) }),
    ];

    /// <summary>
    /// A feature draws what only it knows in a template whose address begins so and ends with the name under which rewards ask for it.
    /// </summary>
    public const string Containers = "Rewards/Containers/";

    /// <summary>All packs look alike, whatever is in them.</summary>
    public Func<RewardItemView>? GetItemView(GiftDataKey type) =>
        Items.Contains(type.giftType == GiftType.Pack ? new(type.giftType, 0) : type)
            ? () => ItemView(type.giftType, GiftPictures.Of(type.giftType, type.type))
            : null;

    /// <summary>Shows more than usual, since the reward stands alone.</summary>
    public Func<RewardItemView>? GetCollectableItemView(GiftDataKey type) =>
        type.giftType == GiftType.Coin ? static () => ItemView(GiftType.Coin, "coinPile") : GetItemView(type);

    public Func<BaseContainerView>? GetContainerViewData(string containerName) =>
        Templates.Has(Containers + containerName) ? () => Templates.Create(Containers + containerName).Get<BaseContainerView>()!
        : containerName == "card" ? static () => new HiddenCardView()
        : null;

    public Func<GenericRewardView>? GetChestView(ChestType type) =>
        type != ChestType.None && Enum.IsDefined(type) ? () => new GenericRewardView(SmallChest(RewardView.Size, ChestPaints.Of(type))) : null;

    public Func<ContainerGenericRewardView> GetGenericRewardView() => static () => new ContainerGenericRewardView();

    private static RewardItemView ItemView(GiftType kind, string picture) => kind switch
    {
        GiftType.Coin => new(picture, new CoinFormatter(), hidePrefix: true),
        GiftType.LimitlessLife or GiftType.MultiplierBy2 => new(picture, new DurationFormatter(shouldRoundDownMinutes: false), hidePrefix: true),
        GiftType.LimitedBooster or GiftType.NewLimitedPrebooster =>
            new(picture, new DurationFormatterFromMinute(shouldRoundDownMinutes: false), hidePrefix: true),
        _ => new(picture, new CoinFormatter()),
    };
}
