namespace Nelvora.Game.HoleGame.Composing;

public static partial class LevelPlans
{
    private static readonly LevelPlan[] MasterClass =
    [
        new("Two ferries", "sand",
            "banana orange coin soda duck watermelon icecream ball cone gift barrel teddy crate castle parasol boat tent",
            "orange duck castle boat", """
             3456
             2345
             1233



            11221   3453
            100@01  2342
            100100  1232
             01010  2121
            """)
        {
            Over = """



              p
              p
              P


                  Pp
            """,
            Pressure = 1.45f,
        },
        new("Thin ice", "grass",
            "cherry candy mug coin shake donut cupcake gift ball cactus cake teddy barrel tree chest car",
            "cherry shake cake tree", """
              3453
             234b43
            12323321
            1b121121
             1110b11
             100100
              0@00
              000
            """)
        {
            Over = """


            ..iii
            ..iii.ii
            .....iii
             ..ii
            """,
            Pressure = 1.3f,
        },
        new("Locked garden", "grass",
            "apple pear strawberry mushroom watermelon duck burger flower cactus gift bush barrel crate tree chest house",
            "pear duck bush tree", """
              37743
             237732
             23.332
             122222
             111111
              000
             10@011
             001001
             010100
            """)
        {
            Over = """



               C

              BBB
            """,
            Locks = "B 20 pear, C 15 flower gives 10 strawberry 6 gift",
            Pressure = 1.3f,
        },
        new("Slow lanes", "plaza",
            "soda coin mug candy block pin burger cone rings gift crate teddy barrel chest parasol car van",
            "coin pin crate van", """
             3456543
             234443.
             1333331
             .222221
             1112111
             0101010
              00@00
               010
            """)
        {
            Over = """


             .>>>>>
             .mmmmm
             .<<<<<
             ..mmm
            """,
            Pressure = 1.35f,
        },
        new("Siege", "sand",
            "orange banana coin soda pin duck watermelon cone ball gift barrel crate teddy castle chest boat tent",
            "orange duck castle chest", """
             345643
             23n532
             123432



             21n212
             110111
            10010010
              0@00
            """)
        {
            Over = """



               pp
               pp
               PP
            """,
            Pressure = 1.2f,
        },
        new("High season", "sand",
            "soda orange banana mug icecream watermelon duck ball cone gift barrel teddy crate castle parasol boat car tent van house fountain",
            "icecream parasol fountain", """
              4567754
             34567743
             2345b543
            23 3443 32
            122 33 221
            1111b21111
             101 1 101
              00@0100
               0100
               000
            """) { Pressure = 1.25f },
        new("Hedge maze", "grass",
            "mushroom apple cherry strawberry burger watermelon cupcake flower cactus gift bush cake barrel tree parasol house fountain",
            "cherry burger cactus tree", """
             4 77 543
             34774432
             23333322
             22222211
             11 11 11
             11111110
             010@0100
             1 0101 0
               0100
            """)
        {
            Over = """


             AA.BBB.

             ..
            """,
            Locks = "A 15 cherry, B 20 mushroom",
            Pressure = 1.4f,
        },
        new("Night shift", "plaza",
            "candy mug coin lollipop donut shake cupcake gift rings ball cake crate teddy chest parasol car tent van",
            "mug donut teddy tent", """
             3456643
            2345n5432
            123333321
            122222221
            111111111
            1010q0101
             0GG0010
              GG@00
               000
            """)
        {
            Over = """


            .ooooooo.
            .o.....o.
            .ooooooo.
            """,
            Pressure = 1.05f,
        },
        new("The long way", "grass",
            "pear strawberry apple cherry duck burger donut flower ball gift bush teddy barrel tree chest car boat house",
            "strawberry burger bush car", """
            5 4 3774
            4343 773
            332 2332
            22233222
             11 2 11
            1112111b
            1010 010
             0@ 0001
             0001000
              00
            """)
        {
            Over = """

            .mm
            .m

                ..ii
                ..ii
            """,
            Pressure = 1.15f,
        },
        new("Grand finale", "plaza",
            "candy coin lollipop cherry donut icecream cupcake gift ball rings cake teddy crate barrel parasol chest tree car boat tent van house fountain carousel",
            "candy donut cake carousel", """
               567765
              45788754
             3456886543
             34n5555n43
            2334443334332
            22 33333333 2
            1122b2222b211
            1111211211111
             10101101101
              01000010
               00@00
               0100
            """)
        {
            Over = """






            ..ooooooooo
            ..o.......o
            ..ooooooooo
            """,
            Pressure = 1.3f,
        },
    ];
}
