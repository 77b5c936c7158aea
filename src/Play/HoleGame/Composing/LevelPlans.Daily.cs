namespace Nelvora.Game.HoleGame.Composing;

public static partial class LevelPlans
{
    private const int GoalCells = 7;

    /// <summary>On which ground a picture lies, what it is made of, and what is asked for.</summary>
    private static readonly (string Floor, string Cast, string Goals)[] Themes =
    [
        ("grass", "coin pear candy duck watermelon ball flower gift barrel teddy tree", "strawberry donut rings"),
        ("sand", "soda coin banana burger pin cone ball barrel teddy parasol", "candy watermelon castle"),
        ("snow", "coin mitten candy duck ball gift crate teddy fir", "bauble gingerbread snowman"),
        ("plaza", "mug coin cherry cupcake pin ball gift cake crate chest", "candy donut teddy"),
        ("candy", "coin cherry macaron popsicle ball gift cake gumball", "candy pretzel pudding"),
    ];

    /// <summary>Each says at a glance what it is.</summary>
    private static readonly (string Name, string Picture)[] Pictures =
    [
        ("Heart", " ##  ##\n########\n########\n ######\n  ####\n   @#"),
        ("Star", "    #\n   ###\n#########\n #######\n  #####\n ###@###\n ##   ##"),
        ("Fish", "   ###\n  #####  #\n ####### ##\n###########\n ####### ##\n  ##@##  #\n   ###"),
        ("Moon", "   ###\n ####\n ###\n###\n###\n ###\n ##@#\n   ###"),
        ("House", "    #\n   ###\n  #####\n #######\n  #####\n  ## ##\n  #@ ##\n  ## ##"),
        ("Boat", "    #\n    ##\n    ###\n    ####\n    #\n#########\n ###@###\n  #####"),
        ("Tree", "   ##\n  ####\n ######\n########\n ######\n   ##\n   @#\n   ##"),
        ("Crown", "#   #   #\n##  #  ##\n## ### ##\n#########\n####@####\n#########"),
        ("Key", " ####\n##  ##\n##  ##\n ####\n  ##\n  ##\n  ###\n  @#\n  ###"),
        ("Anchor", "   ##\n  ####\n   ##\n ######\n   ##\n#  ##  #\n## ## ##\n ##@###\n  ####"),
        ("Umbrella", "   ###\n #######\n#########\n## ### ##\n    #\n    #\n    #\n  # @\n  ###"),
        ("Toadstool", "   ###\n #######\n#########\n#########\n   ###\n   #@#\n   ###"),
        ("Cup", "######\n########\n###### ##\n###### ##\n########\n##@###\n ####"),
        ("Butterfly", "##   ##\n### ###\n#######\n ##### \n  ###\n ##@##\n### ###\n##   ##"),
        ("Cat", "#     #\n##   ##\n#######\n# ### #\n#######\n ##@##\n  ###"),
        ("Bell", "   #\n  ###\n  ###\n #####\n #####\n#######\n###@###\n   #"),
        ("Clover", "  ## ##\n  #####\n#########\n####@####\n#########\n  #####\n  ## ##"),
        ("Flower", "  ##\n  ## ##\n #### ##\n#######\n ###\n  #\n ###@\n  ###\n  #"),
        ("Arrow", "   ##\n  ####\n ######\n########\n   ##\n   ##\n   @#\n   ##"),
        ("Lightning", "    ###\n   ###\n  ###\n ######\n   ###\n  ###\n @#\n #"),
        ("Snowman", "  ###\n  ###\n   #\n ####\n######\n######\n ##@#\n  ##"),
        ("Cloud", "    ###\n  ######\n ########\n##########\n####@#####\n ########"),
        ("Ring", "  ####\n ######\n##    ##\n##    ##\n##    ##\n ##@###\n  ####"),
        ("Hourglass", "#######\n #####\n  ###\n   #\n  ###\n ##@##\n#######"),
        ("Cross", "   ###\n   ###\n#########\n####@####\n#########\n   ###\n   ###"),
        ("Ladder", "#    #\n######\n#    #\n######\n#    #\n######\n#    #\n###@##\n#    #"),
        ("Snake", " #####\n ##  #\n     #\n #####\n ##\n ##\n #######\n      ##\n @######"),
        ("Snail", "######\n#    #\n# ## #\n# #  #\n# ####\n#\n#\n@######"),
        ("Duck", "  ###\n  ####\n####\n  ###    #\n  ########\n  ####@##\n   #####"),
        ("Rocket", "   #\n  ###\n  ###\n  ###\n #####\n##@####\n## # ##\n   #"),
        ("Apple", "   ##\n   #\n ### ###\n#########\n#########\n####@####\n #######\n  ## ##"),
    ];

    /// <summary>On from one theme to the next; the goals lie spread over the picture.</summary>
    private static IEnumerable<LevelPlan> DailyPictures() => Pictures.Select(static (drawn, i) =>
    {
        var (theme, map) = (Themes[i % Themes.Length], drawn.Picture.ToCharArray());
        int[] open = [.. Enumerable.Range(0, map.Length).Where(at => map[at] == LevelPlan.Open)];
        for (var goal = 0; goal < GoalCells; goal++)
            map[open[(goal * open.Length + open.Length / 2) / GoalCells]] = LevelPlan.AnyGoal;
        return new LevelPlan(drawn.Name, theme.Floor, theme.Cast, theme.Goals, new string(map));
    });
}
