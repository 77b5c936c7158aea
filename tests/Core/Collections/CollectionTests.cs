/*
 * Exercises a native list that gives up order for quick removal, a counter that forgets old
 * registrations, and two JSON converters. Each test builds its own objects, so they share no state
 * and can run in any order.
 */
using Nelvora.Core.Collections;
using Newtonsoft.Json;

namespace Nelvora.Core.Tests.Collections;

public class CollectionTests
{
    [Fact]
    public void RemovedValuesLeaveTheOthersFindable()
    {
        using var list = new FastRemovalNativeList<int>(4);
        foreach (var value in (int[])[1, 2, 3])
            list.Add(value);
        // The last value takes the place of the removed one: [1, 2, 3] becomes [3, 2]. Removing 9,
        // which isn't there, changes nothing.
        list.Remove(1);
        Assert.Equal([3, 2], list.AsNativeList());
        list.Remove(9);
        list.Remove(2);
        list.Remove(3);
        Assert.Empty(list.AsNativeList());
        Assert.False(list.Contains(3));
    }

    [Fact]
    public void OnlyWhatHappenedLatelyCounts()
    {
        var counter = new ItemCounterTimeBased(8);
        foreach (var time in (float[])[0, 0.05f, 0.3f])
            counter.Register(time);
        // The limit is 1 - 0.8 = 0.2, so 0 and 0.05 go and 0.3 stays.
        counter.CleanupFinished(1, length: 0.8f);
        Assert.Equal(1, counter.Count);
        counter.CleanupFinished(1.05f, length: 0.1f);
        Assert.Equal(1, counter.Count);
        counter.CleanupFinished(1.2f, length: 0.1f);
        Assert.Equal((0, 0.3f), (counter.Count, counter.LastItem));
    }

    [Fact]
    public void RecordsThatMeanTheSameAreWrittenAlike()
    {
        string Write(object? value) => JsonConvert.SerializeObject(value, new EmptyListConverter<int>(), new DateTimeTicksConverter());
        Assert.Equal("""{"List":null,"Date":0}""", Write(new { List = new List<int>(), Date = DateTime.MinValue }));
        Assert.Equal("[1,2]", Write(new List<int> { 1, 2 }));
        var noon = new DateTime(2026, 6, 1, 12, 0, 0, 250, DateTimeKind.Utc);
        // Milliseconds since 1970 in UTC, with DateTime.MinValue written as 0.
        Assert.Equal("1780315200250", Write(noon));
        Assert.NotEqual(Write(noon), Write(noon.AddDays(1)));
        Assert.Equal(Write(noon), Write(noon.ToLocalTime()));
    }
}
