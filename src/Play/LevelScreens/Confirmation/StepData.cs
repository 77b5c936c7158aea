using Nelvora.Core;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Quillfen.Nelvora.AreYouSureV2.Runtime;

/// <summary>The whole question: steps that the player closes one after another before the loss is real.</summary>
public sealed class AreYouSureViewData
{
    public List<AreYouSureStepData>? AreYouSureSteps { get; init; }
    public Action? MainButtonAction { get; init; }

    /// <summary>Called when the last step was closed.</summary>
    public Action? SequenceEndedAction { get; init; }

    /// <summary>A video was watched to its end.</summary>
    public Action? AdsShownAction { get; init; }

    /// <summary>Given to players who play on.</summary>
    public GenericRewardsData? RewardsData { get; init; }
    public AreYouSureAnalyticsDataWrapper AnalyticsDataWrapper { get; init; } = new();

    public void Dispose()
    {
        foreach (var component in AreYouSureSteps?.SelectMany(static step => step.ComponentsData) ?? [])
            component.Dispose();
    }
}

public sealed record AreYouSureStepData(List<AreYouSureBaseComponentData> ComponentsData);

/// <summary>The content of one part of the popup in one step.</summary>
public abstract record AreYouSureBaseComponentData
{
    public virtual void Dispose() { }
}

/// <summary>A banner that says what happened, and goes by itself.</summary>
public sealed record AreYouSureStripComponentData(string StripLocalizationKey, string StripDefaultText) : AreYouSureBaseComponentData;

public sealed record AreYouSurePopupComponentData(
    bool IsInNelvoMasters, AreYouSureReason Reason, string HeaderLocalizationKey, string HeaderDefaultText, LevelDifficulty LevelDifficulty)
    : AreYouSureBaseComponentData;

public sealed record AreYouSureButtonComponentData(
    int ReviveCost, AreYouSureReason Reason, string ButtonLocalizationKey, string ButtonDefaultText,
    GameState GameState, AreYouSureContentType ContentType, bool ShouldShowAdButton)
    : AreYouSureBaseComponentData;

public sealed record AreYouSureContentComponentData(AreYouSureContentType ContentType, IAreYouSureContentTypeData? ContentData)
    : AreYouSureBaseComponentData
{
    public override void Dispose() => (ContentData as IDisposable)?.Dispose();
}

/// <summary>Room for an offer.</summary>
public sealed record AreYouSureBannerComponentData : AreYouSureBaseComponentData;

/// <summary>The board can be seen behind the popup.</summary>
public sealed record AreYouSureTapToSeeTheBoardComponentData : AreYouSureBaseComponentData;

public interface IAreYouSureContentTypeData;

/// <summary>The things that the player would lose.</summary>
public sealed record AreYouSureContentTypeData(List<IAreYouSureContentItem> ContentItems) : IAreYouSureContentTypeData;

public interface IAreYouSureContentItem
{
    SceneObject? Template { get; }
    IAreYouSureContentItemData ContentData { get; }
}

/// <summary>The amount of the moment at which the question was asked; the picture may still be on its way.</summary>
public sealed class AreYouSureContentItem(IAreYouSureContentItemData contentData, Func<SceneObject?>? getTemplateFunc) : IAreYouSureContentItem
{
    public SceneObject? Template => getTemplateFunc?.Invoke();
    public IAreYouSureContentItemData ContentData => contentData;
}

public sealed record AreYouSureRewardsContentViewData(GenericRewardsData RewardsData) : IAreYouSureContentTypeData;

public sealed record OutOfTimeContentTypeData(int ReviveSeconds, GameState GameState) : IAreYouSureContentTypeData;
