namespace Quillfen.Nelvora.CollectedRewards.Runtime;

/// <summary>Something that a feature shows after a claim, such as the completion of an album.</summary>
public interface IPostClaimRewardHandler
{
    /// <summary>Low ones come first.</summary>
    int Priority { get; }

    /// <summary>Asking for it starts it.</summary>
    Task PostRewardTask { get; }
    void OnPostRewardTaskComplete();
}

public interface IPostRewardsRegistrationService
{
    void Register(IPostClaimRewardHandler? postClaimRewardHandler);
    void UnRegister(IPostClaimRewardHandler? postClaimRewardHandler);
}

public interface IPostClaimRewardsService
{
    /// <summary>Runs the tasks one after another. If one fails, the rest don't run.</summary>
    Task RunPostRewardsTasksSequentially();
}

public sealed class PostClaimRewardsService : IPostRewardsRegistrationService, IPostClaimRewardsService
{
    private readonly HashSet<IPostClaimRewardHandler> _postRewardHandlers = [];

    public IReadOnlyList<IPostClaimRewardHandler> OrderedPostRewardHandlers => [.. _postRewardHandlers.OrderBy(static handler => handler.Priority)];

    public void Register(IPostClaimRewardHandler? postClaimRewardHandler)
    {
        if (postClaimRewardHandler != null)
            _postRewardHandlers.Add(postClaimRewardHandler);
    }

    public void UnRegister(IPostClaimRewardHandler? postClaimRewardHandler)
    {
        if (postClaimRewardHandler != null)
            _postRewardHandlers.Remove(postClaimRewardHandler);
    }

    public async Task RunPostRewardsTasksSequentially()
    {
        foreach (var handler in OrderedPostRewardHandlers)
        {
            await handler.PostRewardTask;
            handler.OnPostRewardTaskComplete();
        }
    }
}
