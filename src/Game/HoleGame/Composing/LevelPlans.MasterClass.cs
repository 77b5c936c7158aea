/*
 * Supplies hand-drawn level plans as plain data, built once when LevelPlans is first initialised
 * and read only from within that class. Each plan gives a title, a ground, two lists of item
 * names, and a drawing in which one character is one cell and one line is one row. Where a plan
 * needs more than its drawing can say, an object initializer adds Over, a second drawing laid on
 * the same grid, and Locks, a line of text about letters used in Over. Nothing is computed or
 * checked here, so a slip in a row or a name goes unnoticed until a plan is read.
 */
namespace Nelvora.Game.HoleGame.Composing;

public static partial class LevelPlans
{
    /// <summary>
    /// In each of these plans the two name lists share no word, and the drawing holds exactly one
    /// @. Where G occurs, it fills a block of two by two cells, as in "21GG10" above "0BGG1A", so
    /// both rows must change together. The closing quotes set the left margin of a raw string:
    /// whitespace up to their column is dropped, and a space beyond it stays in the row. " 6D5"
    /// therefore keeps its leading space and has four characters. Blank lines inside a drawing are
    /// rows too, and removing one moves up every row below it.
    /// </summary>
    private static readonly LevelPlan[] MasterClass =
    [
        new("Two ferries", "sand",
            "coin pear apple watermelon pin burger ball cone gift barrel teddy crate parasol chest tent van",
            "soda duck castle boat", """
             6D5
            4D5C4
            34C43


            2C3B32
            32B343


            1B1A12
            A1@01B
            21GG10
            0BGG1A
             0101
            """)
        {
            // Rows are counted from the top of both drawings, so the blank lines here carry the
            // position. Counting from 0, three blank lines put the first p row on row 3 and the P
            // row on row 4, which are just the two empty rows of the main drawing; the second pair
            // falls on its empty rows 7 and 8. Adding or removing a row above them in one drawing
            // calls for the same change in the other. Rows after the last mark can be left out, so
            // this drawing has 9 rows against 14.
            Over = """



             ppp
             PPP


            .ppp
            .PPP
            """,
        },
        new("Thin ice", "grass",
            "candy mug coin donut duck burger ball cactus teddy barrel chest car",
            "cherry shake cake tree", """
             3D53
            34CD43
            2b3C32
            12B321
            1B1b1A
            21A1B2
            1b1121
            C1B1A1
            01@0b1
            101A01
            01010B
             0101
            """)
        {
            Over = """


            ..iii
            ..iii
            .iii.
            .iii
            """,
        },
        new("Locked garden", "grass",
            "mug coin soda watermelon donut burger flower rings gift barrel crate teddy chest car house",
            "pear duck ball tree", """
             4774
            3D7743
            23D3C2
            2C.232
            12B2C1
             1111
            1B2A12
            21C2B1
            1A1@11
            0B1A01
            10010A
            01B010
             0101
            """)
        {
            Over = """



            ..C


             BBBB
            """,
            Locks = "B 16 pear, C 10 flower gives 10 soda 6 gift",
        },
        new("Slow lanes", "plaza",
            "candy cherry mug block donut burger cone rings ball teddy cake parasol house tent",
            "coin pin crate van", """
             4D64
            3C5D43
            23C3C2
            13B22.
            12A1B1
            .1B1A2
            2C1112
            1A2B11
            01@01A
            10B010
            010101
             0101
            """)
        {
            Over = """



            .>>>>.
            .mmmm
            .<<<<
            ..mmm
            """,
        },
        new("Siege", "sand",
            "coin soda pear donut pin burger ball cone cake bush teddy parasol boat tent",
            "banana watermelon castle chest", """
             4D54
            3C5C43
            2n3Dn2
            12C321


            1Bn1A1
            21B1n2
            1A1B11
            01@0A1
            10010B
            0A0101
             0101
            """)
        {
            Over = """




            .ppp
            .PPP
            """,
        },
        new("High season", "sand",
            "soda banana coin duck burger watermelon ball cone gift barrel teddy crate castle chest boat car tent van house",
            "icecream parasol fountain", """
             5CC5
            4B674B
            34CB43
            2b5434
            3B32b2
            2A3B32
            b12A21
            12b1A2
            A121b1
            1A1121
            01@A01
            10b010
            010101
             0101
            """),
        new("Hedge maze", "grass",
            "pear coin mug donut duck cupcake ball gift rings barrel cake teddy parasol chest house fountain",
            "cherry burger cactus tree", """
             4774
            4D77D4
            3D3D33
            23C4C2
             2222
            2C3B32
            1B2C21
             1111
            1B1A1B
            21A1C1
            1A1@11
            0B01A0
            10A010
             0101
            """)
        {
            Over = """




             BBBB


             AAAA
            """,
            Locks = "A 15 cherry, B 12 pear",
        },
        new("Night shift", "plaza",
            "candy cherry coin cupcake duck pin rings ball gift cake crate parasol chest car van",
            "mug donut teddy tent", """
             5D64
            45D5D4
            3C4n43
            23C3C2
            2B3B32
            1A1122
            12B1A1
            C1A1B1
            1B1q11
            GG@A01
            GG0101
            010B10
             0101
            """)
        {
            Over = """




            oooooo
            o....o
            oooooo
            """,
        },
        new("The long way", "grass",
            "pear coin mug duck donut cupcake flower ball gift barrel teddy crate chest parasol boat house",
            "strawberry burger bush car", """
             3D74
            34D743
            2C   4
            23C343
             3B2C2
            1    3
            12B2C2
            B1A12
            2
            1A1B11
            10@1A0
            0A0b01
            1010A0
             0101
            """)
        {
            Over = """

            .mm


              ii
            """,
        },
        new("Grand finale", "plaza",
            "coin mug cherry pin duck burger ball rings gift teddy crate barrel parasol chest tree car boat tent van house fountain",
            "candy donut cake carousel", """
             5665
            457754
            4588C6
            3C8854
            n4C5Cn
            34C443
            233C32
            2B3232
            12B2B1
            b1A1B2
            1B1b1A
            A1@A11
            0GG010
            1GG0A0
            """)
        {
            Over = """






            oooooo
            o....o
            oooooo
            """,
        },
    ];
}
