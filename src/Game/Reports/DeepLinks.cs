namespace Nelvora.Game.Reports;

/// <summary>The numbers are those of the service for links.</summary>
public enum DeepLinkStatus
{
    FOUND = 0,
    NOT_FOUND = 1,
    ERROR = 2,
}

/// <summary>The data of the link that has opened the game.</summary>
public sealed record DeepLinkEventsArgs(DeepLinkStatus status, Dictionary<string, object?>? deepLink);

public sealed class AppsFlyerDeeplinkReceivedSignal : Signal<DeepLinkEventsArgs>;

/// <summary>For code that starts too late for the signals.</summary>
public interface IAppsFlyerDeepLinkProvider
{
    /// <summary>Empty without an invitation.</summary>
    string LastInviteToken { get; }
    DeepLinkEventsArgs? LastDeepLinkEventsArgs { get; }
}

/// <summary>A friend's link, http://…/invite/TOKEN: the backend that made it is the one on which both can play.</summary>
public static class InviteLink
{
    public const string Path = "/invite/";

    /// <summary>The token of the player who sent the invitation; null for other kinds of links.</summary>
    public static string? TokenIn(string link) =>
        Uri.TryCreate(link, UriKind.Absolute, out var url)
        && url.Scheme is "http" or "https"
        && url.AbsolutePath.StartsWith(Path, StringComparison.Ordinal)
        && url.AbsolutePath.Length > Path.Length
            ? url.AbsolutePath[Path.Length..] : null;
}
