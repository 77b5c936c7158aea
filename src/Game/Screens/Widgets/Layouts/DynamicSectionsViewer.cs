using Data;
using Modules.Gift.Scripts;
using Nelvora.Core.Signals;
using Nelvora.Engine.Scenes;

namespace Nelvora.Game.Screens.Widgets;

public sealed record DynamicBundleRewardSectionParam(List<GiftData> giftData);

/// <summary>Shows a set of gifts of one kind.</summary>
public interface IRewardsHolderView
{
    void Show(List<GiftData> gifts);
}

/// <summary>Splits a bundle: one section for what runs out by time, one for boosters. Coins are shown elsewhere.</summary>
public sealed class DynamicSectionsViewer(Func<SceneObject> RewardSectionTLBoostersPrefab, Func<SceneObject> RewardSectionBoostersPrefab) : Component
{
    public void Activate(DynamicBundleRewardSectionParam dynamicBundleRewardSectionParam)
    {
        foreach (var gifts in dynamicBundleRewardSectionParam.giftData.GroupBy(gift => gift.giftType))
        {
            if (SectionFor(gifts.Key)?.Invoke() is not { } section)
                continue;
            SceneObject.Add(section);
            section.Get<IRewardsHolderView>()?.Show([.. gifts]);
        }
    }

    private Func<SceneObject>? SectionFor(GiftType type) => type switch
    {
        GiftType.PreBooster or GiftType.PreBoosterTime or GiftType.LimitedBooster or GiftType.NewLimitedPrebooster
            or GiftType.LimitlessLife or GiftType.MultiplierBy2 => RewardSectionTLBoostersPrefab,
        GiftType.Booster or GiftType.NewPrebooster => RewardSectionBoostersPrefab,
        _ => null,
    };
}

/// <summary>The player tapped the board's screen.</summary>
public sealed class PlayscreenPressed : Signal;

public sealed class PlayScreenTapComponent : Component
{
    public void OnTapDown() => SignalBus.Get<PlayscreenPressed>().Invoke();
}
