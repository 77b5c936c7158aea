/*
 * Turns the end date of a bonus event into a remaining time that a timer can bind to. Initialize
 * stores the end only if there is invitation data with an event id, and Tick then recomputes
 * TimeLeft from server time. After Stop, ticks leave the last value as it is.
 */
using Quillfen.Nelvora.Common.Common;

namespace Modules.InviteFriends.View;

/// <summary>Counts down to the end of a bonus event while the popup is open.</summary>
public sealed class InviteFriendsLiveOpTimeCounterProvider(IInviteFriendsService invitations, ITimeProvider time) : ITickable, ITimeCounterProvider
{
    private long? _endDate;

    public string Id => "InviteFriendsLiveOpTimeCounter";
    public BindableProperty<TimeSpan> TimeLeft { get; } = new();

    public void Initialize()
    {
        if (!invitations.TryGetInviteFriendsData(out var data) || string.IsNullOrEmpty(data.LiveOpEventId))
            return;
        _endDate = data.EndDate;
        // Fills TimeLeft at once, so a timer bound right after Initialize doesn't have to wait for
        // the next tick.
        Tick();
    }

    public void Tick()
    {
        if (_endDate is { } end)
            TimeLeft.Value = TimeSpan.FromMilliseconds(end - time.ServerTimeInMilliseconds);
    }

    public void Stop() => _endDate = null;
}
