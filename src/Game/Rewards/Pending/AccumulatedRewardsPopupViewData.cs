/*
 * Picks the popup's three text keys out of the metadata of a backend reward; without metadata all
 * three are null.
 */
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Quillfen.Nelvora.PendingRewards.Runtime;

/// <summary>Keys of the words that a reward of the backend brings along.</summary>
public sealed record AccumulatedRewardsPopupViewData(
    [property: JsonProperty("title")] string? TitleId, [property: JsonProperty("description")] string? DescriptionId,
    [property: JsonProperty("button")] string? ButtonTextId)
{
    public static AccumulatedRewardsPopupViewData Of(GenericRewardsPayloadData reward)
    {
        var words = reward.RewardData?.MetaData;
        return new(Word("title"), Word("description"), Word("button"));

        // Only JSON strings count: the number 5 is a JValue too, but its Value isn't a string, so
        // the result is null.
        string? Word(string name) => (words?[name] as JValue)?.Value as string;
    }
}
