/*
 * Keeps the list of friends up to date and describes its JSON form. FriendsService asks for it
 * after authentication, after a Facebook login and, if a toggle allows, on return from the
 * background. The answer doesn't come from the request itself but through the subscribed channel,
 * where Receive stores it and then raises UpdateFriendsLeaderboardSignal. Views read the current
 * list from IFriendsService and follow the signal for changes.
 */
using System.Diagnostics.CodeAnalysis;
using Core.Signal;
using FeatureToggles.Runtime;
using Newtonsoft.Json;
using Quillfen.Nelvora.Login;
using RealtimeNotification.Runtime.Channel;
using RealtimeNotification.Runtime.WebsocketRequests;

namespace Nelvora.Game.Friends;

/// <summary>
/// The content of one answer. Either member may be null, which Receive and MyHashedUserId allow
/// for.
/// </summary>
public sealed class GetFriendsPayload
{
    [JsonProperty("myHashedUserId")] public string? MyHashedUserId { get; set; }
    [JsonProperty("friends")] public List<FriendDataModel>? FriendsDataModels { get; set; }
}

public sealed class FriendDataModel
{
    public bool IsPlayer { get; set; }
    [JsonProperty("userId")] public string HashedUserId { get; set; } = "";
    [JsonProperty("data")] public FriendUserData? FriendUserData { get; set; }

    /// <summary>
    /// A shortcut that is null when either level of the data is missing, so users must be ready for
    /// a friend without a profile. Left out of the JSON, since it only repeats what FriendUserData
    /// holds.
    /// </summary>
    [JsonIgnore] public FriendUserDataPayload? Profile => FriendUserData?.UserPayload;
}

public sealed class FriendUserData
{
    [JsonProperty("user")] public FriendUserDataPayload? UserPayload { get; set; }

    /// <summary>Where the two have met, such as "FB".</summary>
    [JsonProperty("friendshipProviders")] public List<string>? RelationType { get; set; }
}

public sealed class FriendUserDataPayload
{
    /// <summary>
    /// Stays 0 if the backend sends no score, which puts the friend at the end of a list sorted
    /// from the best down.
    /// </summary>
    public int TotalScore { get; set; }

    /// <summary>0 without a pass, 1 with one, 2 with a premium one.</summary>
    public int FrameIndex { get; set; }
    public string? NickName { get; set; }
    public string? NelvoMastersId { get; set; }
    [JsonProperty("profilePicture")] public string? SocialAvatarUrl { get; set; }
    [JsonProperty("internalAvatar")] public int UserInternalAvatar { get; set; }
}

/// <summary>
/// Carries the same shared list as IFriendsService, so listeners that want another order must sort
/// a copy.
/// </summary>
public sealed class UpdateFriendsLeaderboardSignal : Signal<List<FriendDataModel>>;

/// <summary>Opens the invitation of friends. Carries the name of the button.</summary>
public sealed class OpenInviteFriendsDialogSignal : Signal<string>;

public interface IFriendsService
{
    /// <summary>The list is shared, so callers mustn't change it. Empty until the backend has sent it.</summary>
    List<FriendDataModel> FriendsDataModels { get; }
    /// <summary>
    /// Null until an answer has brought it.
    /// </summary>
    string? MyHashedUserId { get; }
    bool TryGetFriend(string? hash, [NotNullWhen(true)] out FriendDataModel? friend);
}

/// <summary>The player's friends, as the backend knows them.</summary>
public sealed class FriendsService(IWebsocketRequestService requests, IWebSocketChannelService channels, IConfigDefaultsService configDefaults)
    : GameService, IFriendsService
{
    private const string FriendsServiceTopic = "getFriends", FriendsServiceAction = "getFriends";

    private GetFriendsPayload? _getFriendsPayload;

    /// <summary>
    /// Receive replaces the whole list and doesn't edit it. Code that keeps an old reference won't
    /// see new friends and should follow the signal.
    /// </summary>
    public List<FriendDataModel> FriendsDataModels { get; private set; } = [];
    public string? MyHashedUserId => _getFriendsPayload?.MyHashedUserId;

    public override Task InitializeAsync()
    {
        Listen<OnAuthenticationFinishedSignal>(Ask);
        Listen<AuthButtonCompletedSignal>(OnSignedIn);
        Listen<OnApplicationPauseSignal>(OnPause);
        // Asking is left to the signals above; this only prepares for the answers, including any
        // that the backend sends unasked.
        channels.Subscribe<GetFriendsPayload>(FriendsServiceTopic, Receive);
        return Task.CompletedTask;
    }

    public override Task DeinitializeAsync()
    {
        // Must name the same topic and method as the subscription, or Receive would stay
        // subscribed after the service has ended.
        channels.Unsubscribe<GetFriendsPayload>(FriendsServiceTopic, Receive);
        return base.DeinitializeAsync();
    }

    /// <summary>
    /// Searches from the start and takes the first exact match, upper and lower case being
    /// distinct. The attribute lets callers use the friend without a null check once the result is
    /// true.
    /// </summary>
    public bool TryGetFriend(string? hash, [NotNullWhen(true)] out FriendDataModel? friend) =>
        (friend = FriendsDataModels.Find(friend => friend.HashedUserId == hash)) != null;

    private void Ask() => requests.Send(FriendsServiceTopic, FriendsServiceAction, null);

    private void OnSignedIn(AuthProviders provider, bool success)
    {
        // A new Facebook login can bring new friends; other providers and failed attempts don't
        // cause a request.
        if (provider == AuthProviders.Facebook && success)
            Ask();
    }

    private void OnPause(bool isPaused)
    {
        // The pause signal comes both on leaving and on returning; only the return asks.
        if (!isPaused && configDefaults.GetToggle("request_friends_on_return_from_background"))
            Ask();
    }

    /// <summary>Without a list the former one stays.</summary>
    private void Receive(GetFriendsPayload payload)
    {
        _getFriendsPayload = payload;
        // Only a missing list keeps the former friends; an empty one replaces them, as the player
        // may have none left. The payload's user id is taken over in both cases.
        FriendsDataModels = payload.FriendsDataModels ?? FriendsDataModels;
        // Raised last, so that a listener who reads the service meanwhile finds the new list
        // there.
        SignalBus.Get<UpdateFriendsLeaderboardSignal>().Invoke(FriendsDataModels);
    }
}

[RootInstaller]
public sealed class FriendsInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        // A single instance serves both the interface and the class itself, so all who resolve
        // either share one list and one subscription.
        container.Bind<FriendsService>().AsInterfaces().AsSelf().Single();
        container.Bind<FriendsLeaderboardService>().AsInterfaces().Single();
        container.Bind<LeaderboardService>().AsInterfaces().AsSelf().Single();
        container.Bind<ShowInviteFriendsMainPopupCommand>().AsInterfaces().Single();
    }
}
