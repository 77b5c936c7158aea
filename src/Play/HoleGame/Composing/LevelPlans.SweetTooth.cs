namespace Nelvora.Game.HoleGame.Composing;

public static partial class LevelPlans
{
    /// <summary>Ground of icing and rivers of cocoa. Each board has one idea, which its name tells.</summary>
    private static readonly LevelPlan[] SweetTooth =
    [
        // One heart, from its tip to both its bows.
        new("Sweetheart", "candy",
            "coin candy cherry cupcake duck pudding ball gift cake", "macaron pretzel chocolate gumball", """
             *##   ###
            ##*## #####
            *#######*##
            #######*##*
             #####*###
              #####*#
               #####
                #@#
                 *
            """),

        // Three belts, three ways: pastries come and go.
        new("Bakery shift", "candy",
            "coin candy macaron popsicle duck pudding ball cake gift gumball teddy swirl", "cherry pretzel chocolate", """
             #*#####
            *######*
            BBBBBBBB
            #####*##
            ####*###
            BABABABA
            ########
            *#####*#
            AAAAAAAA
            ###@*###
             ###*##
            """)
        {
            Over = """


            .>>>>>>.


            .<<<<<<.


            .>>>>>>.
            """,
        },

        // Round glass above, a slot below: the machine pays out when it is fed.
        new("Gumball machine", "candy",
            "coin cherry macaron pretzel duck ball cake gift crate teddy swirl", "candy popsicle pudding gumball", """
               ##*#
             ######*
            #########
            *########
            ####.##*#
            ######*##
             ######*
               ####
                ##
              #*####
             ###@###*
             ####*##
            """)
        {
            Over = """




                C
            """,
            Locks = "C 14 candy gives 4 gumball 8 popsicle",
        },

        // The cocoa is thick: who wades through it takes his time.
        new("Cocoa river", "candy",
            "coin candy cupcake duck ball pudding cake gift swirl", "macaron pretzel chocolate teddy gumball", """
             #*#####
            *#######
            #######*
            #######*
            #####*##
            ######*#
            ########
            *#######
            ##*@###
             ###*##
            """)
        {
            Over = """


            mmm
              mmmm
                mmmm
            m
            mmmm
            """,
        },

        // A long stick, and the whole sweetness at its end.
        new("Lollipop lane", "candy",
            "coin cherry macaron pretzel duck ball pudding cake gift teddy car", "candy cupcake chocolate swirl gumball", """
               *####
             ##*#####
            ####*#####
            #######*##
            ###*######
            ##*######
             ####*##
               ####
                ##
                ##
                *#
                ##
                ##
                @#
                *#
            """),

        // Whatever lies here jumps away from who comes too near.
        new("Jelly jungle", "candy",
            "coin cherry macaron popsicle duck ball pudding gift cake teddy", "jellybear pretzel chocolate gumball", """
             #*#f##
            ##*#####
            f##*##f#
            ####l###
            ##*#####
            #f####f#
            *#####*#
            ##l#####
            ####@##*
            #####*#
             ###*#
            """),

        // Four islands, and two ferries that know them all.
        new("Candy isles", "candy",
            "coin candy cherry cupcake duck ball pudding cake gift crate gumball teddy swirl", "macaron pretzel chocolate car", """
             *###  *###
            ##*##  #####
            *#D##  ##D##
             ####  ####


             ####  ####
            ##*##  ##*##
            ###*#######*
             @###  *###
            """)
        {
            Over = """




              pp    pp
              PP    PP
            """,
        },

        // Nobody loses here: the cake is baked of coins.
        new("Coin cake", "candy", "coin coin_m coin_l", "", """
               y
              y3y
              0y0
             y2y2y
             0y@y0
             y0y0y
            """)
        { IsBonus = true, Pressure = 1.6f },

        // Three layers, and icing between them that has to be earned.
        new("Layer cake", "candy",
            "coin candy cupcake duck ball pudding gift crate teddy gumball swirl boat", "cherry pretzel chocolate car", """
               #D#
              ##D##
              #D#D#
               ###
             #C#C##
             ##C##C#
             *###C##
              #####
            ##B##*#B#
            *##A###*#
            #A##@#A##
            ##A##B#*#
             *##A##*
            """)
        {
            Over = """



               AAA



              BBBBB
            """,
            Locks = "A 12 pretzel, B 14 cherry",
        },

        // One way, wound up like a snail, from the outside in.
        new("Liquorice snail", "candy",
            "coin cherry macaron cupcake duck ball pudding gift cake teddy gumball", "candy pretzel chocolate car swirl", """
            ##*######
            *########
            ##     ##
            ## #*# *#
            ## ### ##
            ## ### ##
            *# ##  ##
            ## *###*#
            ## ######
            ##
            ##
            @*#####
            *######
            """),

        // A hole in the middle, as it should be.
        new("The doughnut", "candy",
            "coin candy cherry popsicle duck ball pudding gift cake teddy", "macaron pretzel chocolate gumball", """
              ##*###
             #####*##
            #######*##
            ####  ##*#
            ###    ###
            ###    *##
            ####  ##*#
            #####*###
             ###@##*#
              ####*#
            """),

        // Small, loud, and everywhere: a steady hand wins.
        new("Popping candy", "candy",
            "coin macaron cupcake duck ball pudding gift cake crate teddy", "candy pretzel chocolate gumball", """
             #*##b##
            ##b*####
            ####*#b#
            #b#####*
            #####b##
            *b######
            ##*#####
            #####b*#
            ###@*###
             ###*##
            """),

        // Two trains go around, and take along who stands in their way.
        new("Sugar railway", "candy",
            "coin candy macaron popsicle duck ball pudding gift cake teddy gumball swirl", "cherry cupcake chocolate", """
             #*######
            *##z#####
            #c#####c#
            ####*####
            *########
            ##*######
            #c##*##c#
            ###*##z##
            ####@####
             *#####*
            """)
        {
            Over = """


            ooooooooo
            o.......o
            o.......o
            o.......o
            ooooooooo
            """,
        },

        // It helps to be small for a while, if one knows when.
        new("Strange potions", "candy",
            "coin cherry macaron popsicle duck ball gift cake teddy gumball swirl", "candy pretzel pudding car", """
             #*##D#
            D######
            ##*##D#
            q####*#
            #####*q
            ####*##
            #h#####
            ##*####
            *#h####
            ##*@###
             ###*#
            """),

        // The house of gingerbread waits at the end of everything.
        new("The last bite", "candy",
            "coin candy cupcake popsicle duck ball pudding gift cake crate teddy gumball swirl car boat van igloo fountain", "macaron pretzel chocolate candyhouse", """
              D67D
             467764
             5#D#54
             C3n45#3
              4C34C
             #33#332
             C232C32
             #2*2#2
             #12b2*1
            #1*1#1#1
            *#b1##1*
            ####@*##
            ####b##*
             *GG###
             #GG##*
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
