/*
 * Shows an invitation with two answers and passes each on to the community service, together with
 * the place it was opened from. That place arrives in FBCommunityPopUpArguments and goes into both
 * OnJoin and the closing report. Only the close path calls the opener's callback, so whoever waits
 * for the popup goes on after closing and not after joining.
 */
using Nelvora.Engine.Views;
using Nelvora.Game.Screens;
using Nelvora.Game.Screens.Samples;
using UI.PopUpNs;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Returning;

public sealed class FBCommunityPopUpArguments(CommunityPopUpOpenLocation openLocation) : ScreenArguments
{
    public CommunityPopUpOpenLocation OpenLocation { get; } = openLocation;
}

/// <summary>Invites to the group of those who play. It stays open: the player may come back from the group's page.</summary>
public sealed class FBCommunityPopUp : PopUp
{
    public const string ScreenName = "FBCommunityPopUp";

    private CommunityService _community = null!;

    [Template(ScreenName)]
    public FBCommunityPopUp() =>
        Screen(
            BackGroundImage = Shade(),
            PopUpContainer = Popup("Join us!", 1142, OnCloseButtonDown,
                NightCamp(Sitting("bunny", 250, -220), Waving("bear", 270), Sitting("fox", 250, 220)),
                Label("Meet other players, share your tricks and hear the news first.", LargeInk, 820, lines: 3).Top(496),
                Button("Join", OnJoinButtonDown).Bottom(230),
                Button("Not now", OnCloseButtonDown, Grey, 420, 120).Bottom(70)))
            .With(this);

    [Sample("invitation")]
    public static SceneObject Sample() =>
        SampleOpening.Open(new FBCommunityPopUp(), new FBCommunityPopUpArguments(CommunityPopUpOpenLocation.LobbyReturn));

    [Inject]
    public void Construct(CommunityService community) => _community = community;

    /// <summary>
    /// Arguments of another type, or none, count as SessionStart, so joining and closing work
    /// without them.
    /// </summary>
    private CommunityPopUpOpenLocation Location =>
        (lastScreenArguments as FBCommunityPopUpArguments)?.OpenLocation ?? CommunityPopUpOpenLocation.SessionStart;

    public override string GetName() => ScreenName;

    public void OnJoinButtonDown() => _community.OnJoin(Location);

    public void OnCloseButtonDown()
    {
        Close();
        // The callback lets the opener go on, possibly at once within this call, so the popup is
        // closed before it.
        _screenArguments?.onCompleteAction?.Invoke();
        _community.Report("closed", Location);
    }
}
