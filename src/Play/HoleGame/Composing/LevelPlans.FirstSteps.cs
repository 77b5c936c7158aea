/*
 * Holds ten hand-drawn boards in one array, built when the static class initialises and reachable
 * only inside that class. Each entry passes a title, a ground word, two space-separated item lists
 * and a map drawn as text; further settings go into an object initialiser. Over is a second
 * drawing that lines up with the map by row and column, and Locks ties a letter drawn in Over to a
 * count and an item. A change to the rows or columns of a map therefore has to be carried into
 * Over, and a changed letter into Locks.
 */
namespace Nelvora.Game.HoleGame.Composing;

public static partial class LevelPlans
{
    /// <summary>
    /// Raw strings drop the indentation of their closing quotes but keep further spaces and blank
    /// lines, so both count as position. In Behind the hedge, two blank lines and a row of dots put
    /// AAA on the fourth row, one column in, just where the map has 111. In Buried treasure the C
    /// of Over falls on the second row, third column, where the map has a dot instead of a digit. G
    /// comes in squares of two by two, so its four letters move together. Format is 1 on the first
    /// three boards only, IsKind is set on the first five.
    /// </summary>
    private static readonly LevelPlan[] FirstSteps =
    [
        new("Picnic", "grass",
            "pear soda orange mug cupcake burger watermelon ball gift flower",
            "strawberry donut duck", """
            1221
            2102
            0CB1
            0A0C
            0@01
            0001
            1B01
            1010
            """) { Format = 1, IsKind = true },
        new("Sweet garden", "grass",
            "pear apple mug donut duck burger ball flower teddy",
            "candy cupcake gift", """
            1221
            2132
            1221
            0BB2
            1AC0
            0@A1
            1GG1
            0GG0
            1010
            """) { Format = 1, IsKind = true },
        new("Toy box", "plaza",
            "candy mushroom soda donut pin burger ball gift teddy crate",
            "coin duck rings", """
             232
            12321
            22121
            101C
            0BA01
            10@C0
            GG0B1
            GG010
             010
            """) { Format = 1, IsKind = true },
        new("Beach day", "sand",
            "banana soda coin duck burger cone gift barrel teddy",
            "watermelon icecream ball", """
             232
            23132
            12121
             CAB2
            0A0C2
            10@01
            10GG0
            0BGG1
             010
            """) { IsKind = true },
        new("Behind the hedge", "grass",
            "pear banana mug duck watermelon burger ball gift crate",
            "apple flower bush", """
             232
            13322
            21B1
             111
            0B0C0
            1A@01
            GGA00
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
            "candy pear mug donut duck burger ball gift cake teddy",
            "pin cone crate", """
             2CB
            B3332
            1b22C
            121BA
            11b1C
            10101
            0B@A0
            1010b
            01101
             010
            """),
        new("Frozen pond", "grass",
            "cherry mug coin candy donut burger cactus ball teddy cake",
            "duck shake gift", """
             B32
            C323C
            1112A
            A1212
             B1A1
            1C010
            01@01
            10A0B
            01110
             0C0
            """)
        {
            Over = """


            .iii
            iiii.
            .iii.
            """,
        },
        // Only gold: whoever has it all has finished.
        new("Piggy party", "plaza", "coin coin_m coin_l", "", """
             3y3
            y0y0y
            0y3y0
             y0y
            y3@3y
            0y0y0
             3y3
            """) { IsBonus = true, Pressure = 1.6f },
        new("Buried treasure", "sand",
            "banana soda pear duck watermelon pin cone gift teddy castle",
            "coin ball barrel", """
             C43
            B3.C2
             C22B
            12121
            CB1A1
            1010B
            01@10
            10AGG
            0B0GG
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
             D43
            233D2
            1C23B
            B212
            21D1C
            1A121
            GG1AB
            GG@10
            0BA0C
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
