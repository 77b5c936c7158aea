/*
 * Holds the first hand-made level plans as text: a name, a ground, two lists of words, a map and,
 * for some, a layer over the map with locks. It is data only, in one part of a static class that
 * is split up. The maps are raw strings, so the indentation of the closing quotes is cut from each
 * row, and a space beyond it stays as the row's first sign. Moving the closing quotes alone
 * therefore changes the rows or breaks the build.
 */
namespace Nelvora.Game.HoleGame.Composing;

public static partial class LevelPlans
{
    /// <summary>
    /// Some rules hold in all these plans and should survive an edit. Each map has exactly one @,
    /// and G, where used, fills one block of two by two. No word stands in both lists. Apart from
    /// G, the map has as many different capitals as the second list has words: A to D for four in
    /// "After the rain", none in "Piggy party". The empty lines that open Over are part of it: in
    /// "Buried treasure" they put the C in the second row, third place, where the map has a dot. A
    /// lock begins with a letter from Over.
    /// </summary>
    private static readonly LevelPlan[] FirstSteps =
    [
        new("Picnic", "grass",
            "pear soda banana mug cupcake burger duck ball gift flower",
            "strawberry donut watermelon", """
            1221
            2102
            0120
            1A10
            0@01
            1C0B
            0101
            1010
            """) { Format = 1, IsKind = true },
        new("Sweet garden", "grass",
            "pear apple mug donut duck burger ball flower teddy",
            "candy cupcake gift", """
            1221
            2132
            12C1
            0B12
            1A10
            0@01
            1GGB
            0GG0
            1010
            """) { Format = 1, IsKind = true },
        new("Toy box", "plaza",
            "candy mushroom soda donut pin burger ball gift teddy crate",
            "coin duck rings", """
             232
            12321
            2C12B
            10121
            0B0A1
            10@10
            GG01B
            GG010
             010
            """) { Format = 1, IsKind = true },
        new("Beach day", "sand",
            "banana soda coin duck burger cone gift barrel teddy",
            "watermelon icecream ball", """
             232
            23132
            1C121
            12A12
            0B10C
            10@01
            A0GG0
            01GGB
             010
            """) { IsKind = true },
        new("Behind the hedge", "grass",
            "pear banana mug duck watermelon burger ball gift crate",
            "apple flower bush", """
             232
            1C3B2
            21212
             111
            0A1B0
            10@01
            GG0A0
            GG010
             010
            """)
        {
            Over = """


            .....
             AAA
            """,
            Locks = "A 8 apple",
            IsKind = true,
        },
        new("Mind the bombs", "plaza",
            "candy apple mug donut duck burger ball gift cake teddy",
            "pin cone crate", """
             232
            23C32
            1bB23
            12121
            A1b1C
            10101
            0B@A0
            1010b
            01A01
             010
            """),
        new("Frozen pond", "grass",
            "cherry mug coin candy donut burger cactus ball teddy cake",
            "duck shake gift", """
             232
            23C32
            1B121
            A1212
            21B1A
            10C10
            01@01
            A0101
            01B10
             010
            """)
        {
            Over = """


            .iii
            iiii.
            .iii.
            """,
        },
        new("Piggy party", "plaza",
            "coin coin_m candy lollipop cherry donut cupcake gift ball teddy cake",
            "", """
             020
            2y1y2
            10201
            y0GGy
            21GG0
            0y0y2
            10@01
            0y2y0
            20102
             0y0
            """) { IsBonus = true },
        new("Buried treasure", "sand",
            "banana soda pear duck watermelon pin cone gift teddy castle",
            "coin ball barrel", """
             343
            23.32
            1C2B2
            12121
            2B1A1
            10101
            01@10
            1A0GG
            010GG
             010
            """)
        {
            Over = """

            ..C
            """,
            Locks = "C 12 coin gives 12 duck 6 gift",
        },
        new("After the rain", "grass",
            "pear soda coin duck burger donut ball gift barrel crate parasol",
            "mushroom watermelon cactus bush", """
             343
            23D32
            1C232
            12B21
            21D1C
            1A121
            GG101
            GG@B0
            01A01
             010
            """)
        {
            Over = """


            .mm
            .mmm
            ..mm
            """,
        },
    ];
}
