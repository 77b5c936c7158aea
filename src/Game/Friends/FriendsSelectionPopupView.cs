/*
 * Shows the player's friends in a popup and hands the chosen one to the code that opened it.
 * Initialize stores the callback, starts listening and fills the list at once from the friends
 * service; later updates arrive by signal and go through the same ShowFriends. A row knows nothing
 * of the popup: its button raises FriendSelectedSignal, which the popup answers by hiding itself
 * and calling the callback. Inject must come before Initialize.
 */
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Promotions.Runtime;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Friends;

/// <summary>
/// Raised by a row's button, and so carries the friend whom that row shows at the moment of the
/// click.
/// </summary>
public sealed class FriendSelectedSignal : Signal<FriendDataModel>;

/// <param name="OnSelected">Gets the friend and the popup's two names for reports.</param>
public sealed record SendSelectFriendsPopupViewData(Func<FriendDataModel, string, string, Task> OnSelected);

/// <summary>
/// Lets the player choose a friend; the best ones come first. After the choice it only hides: the code that
/// opened it can show it again, or must close it.
/// </summary>
public sealed class FriendsSelectionPopupView : PopupViewBase, IPopupDataInitializable<SendSelectFriendsPopupViewData>
{
    /// <summary>
    /// A row is 150 high, so 6 remain as the space between two rows.
    /// </summary>
    private const float RowHeight = 156;

    private readonly RecyclingList<FriendDataModel> _friendsScroller;
    private readonly SceneObject _noFriends;
    private IFriendsService _friends = null!;
    /// <summary>
    /// Null until Initialize; a choice made without it only hides the popup.
    /// </summary>
    private Func<FriendDataModel, string, string, Task>? _onFriendSelected;

    public string AnalyticsPageName = "choose_friend", AnalyticsSourceName = "send_card_clicked";

    public FriendsSelectionPopupView()
    {
        SceneObject panel;
        Screen(
            Shade(),
            panel = Popup("Choose a friend", 1500, OnCloseButtonClicked,
                _friendsScroller = List<FriendDataModel>(930, 1130, RowHeight, static () => new FriendItemView()).Top(110),
                _noFriends = Group(900, 900, Icon("team", 380).Top(120), Label("No friends here yet", LargeInk, 800).Top(560)).Top(110).Off(),
                Button("Invite friends", () => OnInviteFriendsClicked?.Invoke(), Blue, 620, 150).Bottom(56)))
            .With(this);
        _showScenario = [Pop(panel)];
        _hideScenario = [Fade(SceneObject, 0)];
    }

    /// <summary>
    /// The popup only reports this click: it neither opens the invitation nor closes itself, so a
    /// subscriber must do both if wanted.
    /// </summary>
    public event Action? OnInviteFriendsClicked;
    public event Action? CloseButtonClicked;

    [Inject]
    public void Inject(IFriendsService friends) => _friends = friends;

    public void Initialize(SendSelectFriendsPopupViewData data)
    {
        _onFriendSelected = data.OnSelected;
        // The signal expects a handler that returns nothing, so the callback's task is let go and
        // the signal doesn't wait for it.
        Listen<FriendSelectedSignal>((FriendDataModel friend) => FriendSelected(friend).Forget());
        Listen<UpdateFriendsLeaderboardSignal>(ShowFriends);
        // The signal tells only of later changes, so the friends known by now are shown directly.
        // Before the backend has answered, this is the empty view.
        ShowFriends(_friends.FriendsDataModels);
    }

    private void ShowFriends(List<FriendDataModel> friends)
    {
        _noFriends.Active = friends.Count == 0;
        _friendsScroller.Whole.Active = friends.Count > 0;
        // Sorted into a new list, because the one passed in is shared with the service and its
        // other users. Scores 50, none and 80 appear as 80, 50, none, as a missing profile counts
        // as 0. Equal scores keep their former order.
        _friendsScroller.SetItems([.. friends.OrderByDescending(static friend => friend.Profile?.TotalScore ?? 0)]);
    }

    private void OnCloseButtonClicked()
    {
        // Told before closing, so that subscribers still find the popup open.
        CloseButtonClicked?.Invoke();
        Close();
    }

    /// <summary>Hidden first: the answer may come before the question has quite appeared.</summary>
    private Task FriendSelected(FriendDataModel friend)
    {
        SceneObject.Active = false;
        return _onFriendSelected?.Invoke(friend, AnalyticsPageName, AnalyticsSourceName) ?? Task.CompletedTask;
    }
}

/// <summary>A friend in the list.</summary>
public sealed class FriendItemView : Component, IRow<FriendDataModel>
{
    private readonly FacebookProfileAvatarView _profileAvatarView = new(112);
    private readonly LocalizedText _nameText;
    /// <summary>
    /// Rows are reused while scrolling, so this changes with each SetData and must be set together
    /// with the name and picture. Otherwise the button would send a friend other than the one
    /// shown.
    /// </summary>
    private FriendDataModel? _friendDataModel;

    public FriendItemView() =>
        Group(920, 150,
            Card(Cream, 900, 142,
                _profileAvatarView.Left(22),
                _nameText = Nickname(LargeInk, 430, align: -1).Left(166),
                Button("Send", SendCard, Green, 250, 106).Right(20)).At(0, 0))
            .With(this);

    public void SetData(FriendDataModel item)
    {
        _friendDataModel = item;
        item.ShowNameIn(_nameText);
        _profileAvatarView.ShowAvatar(item);
    }

    private void SendCard()
    {
        // A row that hasn't been given a friend yet ignores the click.
        if (_friendDataModel is { } friend)
            SignalBus.Get<FriendSelectedSignal>().Invoke(friend);
    }
}
