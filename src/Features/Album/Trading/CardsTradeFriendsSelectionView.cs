using Modules.CardsLiveOp.Runtime.Signals;
using Nelvora.Engine.Views;
using Nelvora.Game.Friends;

namespace Modules.CardsLiveOp.Runtime.View;

/// <summary>The list of friends, as the album uses it: it closes when a card has gone to one of them.</summary>
public sealed class CardsTradeFriendsSelectionView(FriendsSelectionPopupView friendsSelectionPopupView) : GameView
{
    [Template("AlbumFriendsPopup")]
    public static SceneObject Create()
    {
        var friends = new FriendsSelectionPopupView();
        return friends.SceneObject.With(new CardsTradeFriendsSelectionView(friends));
    }

    protected override void OnWake()
    {
        Listen<TradingConfirmationSignal>(OnTradingConfirmed);
        friendsSelectionPopupView.OnInviteFriendsClicked += OnInviteFriendsClicked;
    }

    private static void OnInviteFriendsClicked() => SignalBus.Get<OpenInviteFriendsDialogSignal>().Invoke("native");

    private void OnTradingConfirmed(bool isSent)
    {
        if (isSent)
            friendsSelectionPopupView.Close();
    }
}
