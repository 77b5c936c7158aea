/*
 * Keeps ten large boards, 12 to 14 rows deep and at most six columns wide, as text that becomes
 * LevelPlan objects when the class initialises. Nine of them spread their design over two
 * drawings: the map, and an Over whose blank lines and dots bring its signs to the right rows and
 * columns. Two of those nine add Locks, which refers to the letters in Over. The drawings of a
 * board are separate strings that the compiler doesn't compare, so whoever inserts or removes a
 * map row has to shift Over by hand.
 */
namespace Nelvora.Game.HoleGame.Composing;

public static partial class LevelPlans
{
    /// <summary>
    /// In Hedge maze, BBBB falls on the fifth row and AAAA on the eighth, where the map is just
    /// four cells wide (2222 and 1111), so each run covers its whole row; widening such a row would
    /// leave a way around the letters. A Locks entry reads letter, count, item, and may go on with
    /// gives and pairs of count and item, as in "C 10 flower gives 10 soda 6 gift". LevelRules
    /// refuses chest goods that are unknown or carry a Reward, and counts the others as food for
    /// growth, so smaller gifts can put a large goal out of reach.
    /// </summary>
    private static readonly LevelPlan[] MasterClass =
    [
        new("Two ferries", "sand",
            "coin pear apple watermelon pin burger ball cone gift barrel teddy crate parasol chest tent van",
            "soda duck castle boat", """
             6D5
            C554C3
            34C432
            3
                 2
            2D3B32
            C213D3
                 1
            1
            1B1012
            01@A11
            21GG10
            ABGGB0
             01A1
            """)
        {
            // The map is nearly empty here: its fourth row has just a 3 in the first column, its
            // fifth just a 2 in the sixth. Three blank lines bring ppp to the fourth row and PPP
            // to the fifth, in columns two to four, between those digits. Two more blank lines
            // bring the second pair to rows eight and nine, where the map is mirrored, with a 1 in
            // the sixth column and then a 1 in the first, so this pair starts one column further
            // right. Dropping a blank line or a dot would move the signs off their gap.
            Over = """



            .ppp
            .PPP


            ..ppp
            ..PPP
            """,
        },
        new("Thin ice", "grass",
            "candy mug coin donut duck burger ball cactus teddy barrel chest car",
            "pear shake cake tree", """
             3D53
            CD34D3
             b3C32
            12132B
            111b1A
            C1011
            1bB1C1
            D11101
            01@AbB
            101001
            010101
             A101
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
             D77D
            347743
             3D32C
            C2.2D2
            121221
             1B11
            112A1C
            C12211
            101@1B
            0B1A01
            10010
            A11010
             010B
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
             4DD4
            C35D4C
            233332
            1C122.
            12A11
            .11102
            2C1B1C
            102111
            01@A10
            B01010
            010101
             1101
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
             4C5D
            3D5DC3
            23n3C2
            B2C32B
            2
                 1
            A1n1A1
            2111n2
            B0111B
            01@001
            10A101
            000101
             0101
            """)
        {
            Over = """




            ..ppp
            ..PPP
            """,
        },
        new("High season", "sand",
            "soda banana coin duck burger watermelon ball cone gift barrel teddy crate castle chest boat car tent van house",
            "icecream parasol fountain", """
             5C75
            B46744
            34C4B3
             b543B
            3B32b2
            213B32
            b1212
            A2b1A2
            1121b1
            111121
            0A@10A
            10b010
            010101
             010A
            """),
        new("Hedge maze", "grass",
            "pear coin mug donut duck cupcake ball gift rings barrel cake teddy parasol chest house fountain",
            "cherry burger cactus tree", """
             477D
            D4774D
             43433
            C32D2C
             2222
            22313
            B12C2A
             1111
            11101B
            C10121
            10B@A1
            010100
            B000B0
             A101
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
            C34n4C
             3C332
            2131C2
            10B122
            1211A1
            C1011
            11Bq1B
            GG@001
            GGA101
            01011A
             010B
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
             3D7D
            C4574C
            23   4
            2333D3
             C1232
            1    C
            B21232
            11A12
            2
            B01B11
            10@100
            00Ab0B
            10100A
             0B01
            """)
        {
            Over = """

            .mm


              ii
            """,
        },
        new("Grand finale", "plaza",
            "coin mug pear pin duck burger ball rings gift teddy crate barrel parasol chest tree car boat tent van house fountain",
            "candy donut cake carousel", """
             5665
            457754
            4588C
            C38854
            n4C53n
             4344C
            233C32
            213232
            B212B1
            b1011C
            11Bb10
            A1@A11
            0GG0B0
            BGG00A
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
