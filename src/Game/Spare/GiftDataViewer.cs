/*
 * Shows one gift as a picture with its number. The container picks the picture and the way of
 * writing from the gift's key and returns a function that builds a viewer. Whoever holds the
 * viewer then calls SetText with the raw count, which goes through the chosen writer.
 */
using Nelvora.Engine.Drawing;
using Nelvora.Game.Presentation.Localization;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Rewards.Runtime;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Modules.Gift.Scripts;

/// <summary>A gift in an offer or on a way of prizes. Each kind writes its number in its own way.</summary>
public sealed class GiftDataViewer : Component
{
    private const float Size = 130;

    private readonly RewardAmount countText;
    private readonly Image image;
    private readonly Func<int, string> _write;

    public GiftDataViewer(string picture, Func<int, string> write)
    {
        _write = write;
        // The image is assigned inside this expression because the amount is built on its object,
        // and the group below needs both.
        countText = new((image = Icon(picture, Size)).SceneObject, Size);
        Group(Size, Size, image, countText.SceneObject).With(this);
    }

    public void SetText(int count)
    {
        countText.Write(_write(count));
        countText.Arrange(Size, isBeside: false);
    }

    public void SetSprite(Sprite sprite) => image.Sprite = sprite;
}

/// <summary>Which viewer belongs to which gift.</summary>
public static class GiftDataViewerPrefabContainer
{
    /// <summary>
    /// Nothing is built until the returned function is called, and each call makes a new viewer.
    /// </summary>
    public static Func<GiftDataViewer> GetGiftDataViewerPrefabByGiftDataKey(GiftDataKey key) =>
        () => new GiftDataViewer(GiftPictures.Of(key.giftType, key.type), WriterOf(key.giftType));

    /// <summary>
    /// The unit of the count depends on the kind: limited boosters count minutes, the other timed
    /// kinds seconds. Limitless life has no days, so 90061 seconds become 25 hours, 1 minute and 1
    /// second.
    /// </summary>
    internal static Func<int, string> WriterOf(GiftType kind) => kind switch
    {
        GiftType.Coin => static count => count.ToLocalizedIntFormatNumber("N0"),
        GiftType.LimitedBooster or GiftType.NewLimitedPrebooster => static count => new DurationFormatterFromMinute(false).Format(count),
        GiftType.PreBoosterTime or GiftType.MultiplierBy2 => DurationNamingConvention.SecondsToOneLetterFormat,
        GiftType.LimitlessLife => InHours,
        _ => static count => $"x{count}",
    };

    /// <summary>However many hours, and no unit that is 0.</summary>
    private static string InHours(int seconds) =>
        DurationNamingConvention.ConvertSecondsToLetter(
            new() { ["HOUR_SHORT"] = seconds / 3600, ["MINUTE_SHORT"] = seconds / 60 % 60, ["SECOND_SHORT"] = seconds % 60 });
}
