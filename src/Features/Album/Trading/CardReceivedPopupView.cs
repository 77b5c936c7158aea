/*
 * Shows received cards in a popup whose panel grows with them, above a button that reports the tap
 * and closes. Initialize picks the layout from the number of entries: one large card, or a
 * wrapping grid whose last cell may stand for the rest. It fills the container, then SetSize fits
 * container and panel to it. The cells are ReceivedCardView objects, which build their layout and
 * the sender's name in the constructor and load the pictures in OnStart.
 */
using Modules.CardsLiveOp.Runtime.Signals;
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Nelvora.Engine.Views;
using Nelvora.Game.Friends;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Promotions.Runtime;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Modules.CardsLiveOp.Runtime.View;

/// <summary>Cards that have come, each with who has sent it. They are in the album already.</summary>
public sealed class CardReceivedPopupView : PopupViewBase, IPopupDataInitializable<IReadOnlyList<ReceivedPopUpPayload>>
{
    /// <summary>
    /// MaxCards counts cells, including the one with the number of hidden cards. Above SplitAmount
    /// the grid goes from two columns to three.
    /// </summary>
    private const int MaxCards = 6, SplitAmount = 4;
    private const float Gap = 24, AboveCards = 130, BelowCards = 280;

    private readonly SceneObject _panel, _container, _place;
    private IReadOnlyList<ReceivedPopUpPayload> _data = [];
    private ILogger _logger = null!;

    [Template("AlbumReceivedPopup")]
    public CardReceivedPopupView()
    {
        _container = Group(0, 0);
        _container.Add(new LayoutGroup { Flow = Flow.Wrap, Gap = new Vector2(Gap), FitsHeight = true });
        Screen(
            Shade(),
            _panel = Popup(
                ForFree, "For you!", 1000, close: null, _place = PostOffice(MeadowHeight, Twinkles(840, 300)),
                _container.Top(AboveCards), Button("Collect", Claim).Bottom(64)))
            .With(this);
        _showScenario = [Pop(_panel)];
        _hideScenario = [Fade(SceneObject, 0)];
    }

    [Sample("albumReceived")] public static IReadOnlyList<ReceivedPopUpPayload> FromFriend() => SampleAlbum.Received(1);
    [Sample("albumReceivedMany")] public static IReadOnlyList<ReceivedPopUpPayload> FromMany() => SampleAlbum.Received(8);

    [Inject]
    public void Inject(ILogger logger) => _logger = logger;

    public void Initialize(IReadOnlyList<ReceivedPopUpPayload> data)
    {
        _data = data;
        // An empty list is only logged. The popup then has no cards, and a tap on the button
        // reports an amount of 0.
        if (data.Count == 0)
        {
            _logger.Error("Received gifts popup cannot be initialized with empty data", CardsLiveOpConst.CardsLogsTag);
            return;
        }
        if (data.Count == 1)
        {
            _container.Add(new ReceivedCardView(data[0], isAlone: true).SceneObject);
            SetSize(ReceivedCardView.AloneWidth, ReceivedCardView.AloneHeight);
            return;
        }
        // Two to four cards stand in two columns, five or more in three.
        var (columns, isMore) = (data.Count > SplitAmount ? 3 : Math.Min(data.Count, 2), data.Count > MaxCards);
        // Three cards beside each other would hide it.
        _place.Active = columns < 3;
        // One cell is given up for the number, so 8 cards show 5 and "+3". Seven show 5 and "+2",
        // and "+1" can't occur.
        var shown = isMore ? MaxCards - 1 : data.Count;
        foreach (var card in data.Take(shown))
            _container.Add(new ReceivedCardView(card).SceneObject);
        if (isMore)
            _container.Add(
                Group(CardWidth, ReceivedCardView.Height, Card(Slot, CardWidth, CardHeight, NumberOf(data.Count - shown).At(0, 0)).Top(0)));
        // Rounds up: 3 cards in 2 columns make (3 + 1) / 2 = 2 rows, and 8 cards count as 6 and
        // make (6 + 2) / 3 = 2.
        var rows = (Math.Min(data.Count, MaxCards) + columns - 1) / columns;
        // The width has a gap only between columns, while the height counts one for each row and
        // so leaves one below the last.
        SetSize(columns * (CardWidth + Gap) - Gap, rows * (ReceivedCardView.Height + Gap));
    }

    /// <summary>Sets the size of the area for the cards; the panel adapts.</summary>
    private void SetSize(float width, float height)
    {
        // One unit more than the cells need, so a row that fits exactly has some slack before it
        // wraps. The height is left to the layout group, which has FitsHeight.
        Placing.RectOf(_container).SizeDelta = new Vector2(width + 1, 0);
        // Uses the height passed in, not the container's. A single card gives 130 + 796 + 280 =
        // 1206.
        Placing.RectOf(_panel).SizeDelta = new Vector2(PopupWidth, AboveCards + height + BelowCards);
    }

    private static LocalizedText NumberOf(int hidden)
    {
        var number = Label("", LargeInk.At(110), 260);
        // A bare number needs no translation, so it is set past the localization.
        number.SetNonLocalizedText($"+{hidden}");
        return number;
    }

    private void Claim()
    {
        // The amount counts the entries in _data, not the cells: 8 cards report 8 although 5 are
        // drawn.
        SignalBus.Get<SendCardsBaseAnalyticsSignal>().Invoke(
            new BaseCardEventPayload("tap_to_claim", new() { ["source"] = "gift_received_popup", ["amount"] = _data.Count }));
        Close();
    }
}

/// <summary>One received card, with its sender below. If it is the only one, it is shown large, and a sentence names the sender.</summary>
public sealed class ReceivedCardView : Component
{
    /// <summary>
    /// Initialize sizes the panel with these, and the constructor sizes the view with the same
    /// ones, so both follow a change here.
    /// </summary>
    public const float Height = CardHeight + 100, AloneWidth = 860, AloneHeight = LargeCard + 176;
    private const float AvatarSize = 78, LargeCard = 620, LargeAvatar = 140;

    private readonly ReceivedPopUpPayload _payload;
    private readonly CardView _cardView = new();
    private readonly FacebookProfileAvatarView _avatarView;

    public ReceivedCardView(ReceivedPopUpPayload payload, bool isAlone = false)
    {
        SceneObject present;
        LocalizedText name;
        _payload = payload;
        var size = isAlone ? LargeAvatar : AvatarSize;
        _avatarView = new FacebookProfileAvatarView(size);
        present = Icon("gift", size);
        if (isAlone)
        {
            // The card's width is scaled by LargeCard / CardHeight to keep its proportions. The
            // name gets what the picture and the gap leave: 860 - 140 - 28 = 692.
            Group(AloneWidth, AloneHeight,
                Group(CardWidth * LargeCard / CardHeight, LargeCard, _cardView.Resize(LargeCard).At(0, 0)).Top(0),
                Row(28, _avatarView, present, name = Hugging(Label("A present", LargeInk.At(62), 0, lines: 2), AloneWidth - LargeAvatar - 28))
                    .Bottom(0))
                .With(this);
        }
        else
        {
            Group(CardWidth, Height,
                _cardView.Top(0),
                Row(18, _avatarView, present, name = Hugging(Label("A present", Ink, 0, lines: 2), CardWidth - AvatarSize - 18)).Bottom(2))
                .With(this);
        }
        // Exactly one of avatar and gift icon is active, which is why the name's width subtracts
        // only one picture.
        _avatarView.SceneObject.Active = payload.FriendDataModel != null;
        present.Active = payload.FriendDataModel == null;
        // Without a friend the name stays "A present".
        if (payload.FriendDataModel is not { } friend)
            return;
        if (isAlone)
            name.SetLocalization("{0} sent you a card!", "{0} sent you a card!", FriendNames.NameOf(friend.Profile?.NickName));
        else
            friend.ShowNameIn(name);
    }

    /// <summary>Pictures are asked for when the view lives.</summary>
    protected override void OnStart()
    {
        // Not awaited, so the avatar below doesn't wait for the card's picture.
        _cardView.Initialize(_payload.CardViewData, _payload.Color, showDuplicatesBadge: false, showMissingCardFrame: false, isClickable: false)
            .Forget();
        if (_payload.FriendDataModel is { } friend)
            _avatarView.ShowAvatar(friend);
    }
}
