using Nelvora.Engine.Drawing;
using Nelvora.Game.Credentials.Players;
using Nelvora.Game.Presentation.Localization;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.Localization;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Friends;

/// <summary>A friend's picture in the frame that they have earned, with a mark for friends from Facebook.</summary>
public sealed class FacebookProfileAvatarView : Component
{
    private const string Facebook = "FB";

    private readonly SceneObject _facebookIndicator;

    /// <param name="frame">That of the place, for everybody who hasn't earned one.</param>
    public FacebookProfileAvatarView(float size, Look? frame = null)
    {
        var letter = Label("", Words.On(Blue).At(size * 0.3f), size * 0.3f);
        Group(size, size,
            Avatar = new AvatarDisplayer(size, frame: frame).At(0, 0),
            _facebookIndicator = Card(Blue, size * 0.36f, size * 0.36f, letter.At(0, 0)).Corner(Vector2.UnitX, -size * 0.08f, -size * 0.08f))
            .With(this);
        letter.SetNonLocalizedText("f");
    }

    public AvatarDisplayer Avatar { get; }

    public void ShowAvatar(FriendDataModel friend)
    {
        var profile = friend.Profile;
        Avatar.Initialize(profile?.UserInternalAvatar ?? 0, profile?.FrameIndex ?? 0, profile?.SocialAvatarUrl);
        InitFacebookBadge(friend.FriendUserData?.RelationType);
    }

    public void InitFacebookBadge(List<string>? relationShipType) => _facebookIndicator.Active = relationShipType?.Contains(Facebook) == true;
}

public static class FriendNames
{
    public static void ShowNameIn(this FriendDataModel friend, LocalizedText text) => text.SetNonLocalizedText(NameOf(friend.Profile?.NickName));

    /// <summary>A name that can be shown, even inside a sentence. A friend without a name is called "Friend".</summary>
    public static string NameOf(string? name) =>
        string.IsNullOrEmpty(name) ? LocalizationUtil.GetTranslationOrDefault("friends_leaderboard_friend", "Friend") : Markup.Escape(name);

    /// <summary>Players recognise their own row even before they have chosen a name.</summary>
    public static void ShowNameIn(this IBaseLeaderBoardParticipantModel row, LocalizedText text)
    {
        if (row.IsPlayer && string.IsNullOrEmpty(row.Name))
            text.SetLocalization("friends_leaderboard_you", "You");
        else
            text.SetNonLocalizedText(NameOf(row.Name));
    }
}
