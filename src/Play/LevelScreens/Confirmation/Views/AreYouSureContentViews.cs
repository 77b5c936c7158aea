using Core.BoardNS;
using Modules.HoleGame.Runtime.Balance;
using Modules.HoleGame.Runtime.Interfaces;
using Nelvora.Game.HoleGame.Settings;
using Nelvora.Game.LevelScreens.Fail;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Rewards.Runtime;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.AreYouSureV2.Runtime;

public abstract class AreYouSureContentViewBase : Component
{
    internal const float PictureHeight = Setback.Height;
    protected const float Width = 900, PictureSize = 350, FriendSize = 400, FriendAside = 190, HolderSize = 360;

    /// <summary>False when the data doesn't belong here.</summary>
    public virtual Task<bool> TrySetContentView(IAreYouSureContentTypeData? data) => Task.FromResult(true);

    /// <summary>Shows a friend beside the player, next to a picture.</summary>
    protected static SceneObject Beside(SceneObject friend, string picture) =>
        Group(Width, PictureHeight, Glow(640).At(FriendAside, -10), friend, Icon(picture, PictureSize).At(FriendAside, -30)).Top(0);

    /// <summary>A bear that hopes to keep what is in the picture.</summary>
    internal static SceneObject HopingFor(string picture) =>
        Beside(Somebody(Stance.Eager, "bear", FriendSize, -FriendAside), picture);

    /// <summary>The bear looks over a card with things on it, and holds its edge.</summary>
    /// <param name="bear">As large as <see cref="HolderSize"/>.</param>
    /// <param name="width">The width of the card.</param>
    /// <param name="things">On it.</param>
    protected static SceneObject HoldingCard(SceneObject bear, float width, SceneObject things)
    {
        const float feet = 168;
        var paws = Layer(PartOf(Stance.Clinging.Of("bear"), HolderSize, "front"), HolderSize, HolderSize);
        return Group(Width, PictureHeight, bear.Bottom(feet), Card(Violet, width, 300, things.At(0, 0)).At(0, -120), paws.Bottom(feet));
    }

    /// <summary>Words below the coloured part of the popup.</summary>
    internal static LocalizedText Below(string text) => Label(text, LargeInk.At(60), 840, lines: 2).Top(PictureHeight + 50);
}

/// <summary>The first bombs cost nothing. The popup says how many free ones are left, so that the first price is no surprise.</summary>
public sealed class FreeBombContentView : AreYouSureContentViewBase
{
    private readonly LocalizedText _words;

    public FreeBombContentView()
    {
        Group(
            Width, PictureHeight, Beside(Waving("bear", FriendSize, -FriendAside), "shield"),
            _words = Below("This bomb didn't count. Free ones left: {0}"))
            .With(this);
        Show(0);
    }

    [Inject]
    public void Construct(IHoleGameDataModel game, IHoleGameConfigService rules) =>
        Show(Math.Max(rules.GetFreeBomb - game.GetFreeBombUsage - 1, 0));

    private void Show(int left) => _words.SetLocalization(_words.LocalizedKey, _words.LocalizedKey, left);
}

/// <summary>A daily level has no pictures of collected things, so there is only a text.</summary>
public sealed class LoseTicketContentView : AreYouSureContentViewBase
{
    private const string WithItems = "You will lose a ticket and what you have collected!";

    private readonly LocalizedText _words;

    public LoseTicketContentView() => Group(Width, PictureHeight, HopingFor("ticket"), _words = Below("You will lose a ticket!")).With(this);

    [Inject]
    public void Construct(IHoleGameInLevelRewardsController rewards, GoldenTileQuestController goldenTiles)
    {
        if (rewards.ConsumedRewards.Count > 0 || goldenTiles.CollectedGoldenTileCount > 0)
            _words.SetLocalization(WithItems, WithItems);
    }
}

/// <summary>The view has room for ContentCount things.</summary>
public sealed record AreYouSureTooltipView(int ContentCount, SceneObject ContentItemsHolder, SceneObject ContentTooltipParent);

/// <summary>One picture for what will happen, or everything that would be lost.</summary>
public sealed class AreYouSureContentTypeView : AreYouSureContentViewBase, IEachFrame
{
    private const string Tag = "AreYouSureV2";
    private const int MostItems = 4;

    private readonly SceneObject _picture;
    private readonly LocalizedText _contentText;
    private readonly Func<AreYouSureLoss, string>? _textWithItems;
    private readonly List<AreYouSureTooltipView> _contentTooltips;

    private Func<string> _text;
    private ILogger _logger = null!;

    /// <param name="picture">A picture of what has happened, or will.</param>
    /// <param name="text">Says it. Endless lives, which change it, may also be bought while the question is open.</param>
    /// <param name="textWithItems">Names what is lost beside it.</param>
    public AreYouSureContentTypeView(SceneObject picture, Func<string> text, Func<AreYouSureLoss, string>? textWithItems = null)
    {
        _text = text;
        _textWithItems = textWithItems;
        _contentTooltips = [.. Enumerable.Range(1, MostItems).Select(TooltipFor)];
        var whole = Group(Width, PictureHeight, _picture = picture, _contentText = Below(text())).With(this);
        foreach (var tooltip in _contentTooltips)
            whole.Add(tooltip.ContentTooltipParent);
    }

    /// <summary>The picture for a life that the player can still keep.</summary>
    internal static SceneObject HeartInArms() => Group(Width, PictureHeight, Clutching("bear", "heart", 450)).Top(0);

    [Inject]
    public void Construct(ILogger logger) => _logger = logger;

    public override Task<bool> TrySetContentView(IAreYouSureContentTypeData? data) =>
        Task.FromResult(data is not AreYouSureContentTypeData { ContentItems: { Count: > 0 } items } || TryShow(items));

    public void EachFrame()
    {
        if (_text() is var text && text != _contentText.LocalizedKey)
            _contentText.SetLocalization(text, text);
    }

    private bool TryShow(List<IAreYouSureContentItem> items)
    {
        var known = items.FindAll(static item => item.Template.Alive());
        if (_contentTooltips.Find(tooltip => tooltip.ContentCount == known.Count) is not { } place)
        {
            _logger.Error($"Unable to find the required content tooltip, items: {known.Count}", Tag);
            return false;
        }
        _picture.Active = false;
        place.ContentTooltipParent.Active = true;
        if (_textWithItems is { } words)
        {
            var loss = known.Max(static item => item.ContentData.Loss);
            _text = () => words(loss);
        }
        EachFrame();
        var shown = 0;
        try
        {
            foreach (var item in known)
            {
                var view = item.Template!.Clone(place.ContentItemsHolder);
                shown++;
                view.Components.OfType<IAreYouSureContentItemView>().FirstOrDefault()?.Init(item.ContentData);
            }
        }
        catch (Exception error)
        {
            _logger.Error($"failed to load achievements, items: {shown}, {error}", Tag);
            return false;
        }
        return shown > 0;
    }

    private static AreYouSureTooltipView TooltipFor(int count)
    {
        var items = Row(count > 3 ? 10 : 40);
        var bear = Somebody(Stance.Clinging, "bear", HolderSize);
        return new AreYouSureTooltipView(count, items, HoldingCard(bear, Math.Max(count, 2) * 215 + 20, items).Off());
    }
}

/// <summary>The rewards for playing on.</summary>
public sealed class AreYouSureRewardsContentView : AreYouSureContentViewBase
{
    private readonly RewardsHolderView rewardsHolderView = new() { PictureSize = 200 };
    private readonly SceneObject singleRewardText, multiRewardsText;

    public AreYouSureRewardsContentView() => Group(Width, PictureHeight,
        Icon("smoke", 430).Bottom(118), HoldingCard(Sooty("bear", HolderSize), 600, rewardsHolderView.SceneObject),
        singleRewardText = Below("Play on and get this present!"), multiRewardsText = Below("Play on and get these presents!")).With(this);

    public override Task<bool> TrySetContentView(IAreYouSureContentTypeData? data)
    {
        if (data is not AreYouSureRewardsContentViewData { RewardsData: { } rewards })
            return Task.FromResult(false);
        singleRewardText.Active = rewards.Rewards.Count == 1;
        multiRewardsText.Active = !singleRewardText.Active;
        rewardsHolderView.SetRewards(rewards, default);
        return Task.FromResult(true);
    }
}
