namespace Pack;

/// <summary>A place as stories name it: a file of backgrounds/, or the same drawing without the elements of these ids.</summary>
sealed record Place(string Name, string File, params string[] LeftOut)
{
    /// <summary>Elements that the file hides and this place shows.</summary>
    public string[] Added { get; init; } = [];

    static readonly Place[] variants =
    [
        // Fenn calls from the lighthouse just after the cat has left by ferry.
        new("lighthouse_catless", "backgrounds/lighthouse.svg", "cat"),
        // Wendel calls with the cat asleep on her lap.
        new("dorm_catless", "backgrounds/dorm.svg", "cat"),
        // The cat opens the cupboard with the fog machine.
        new("harbour_office_catless", "backgrounds/harbour_office.svg", "cat"),
        // One of the council waves a glow stick under his hat in chapter 4, but not yet in chapter 1.
        new("theatre_bow_hatless", "backgrounds/theatre_bow.svg", "councillor"),
        // Pirro sits in the light for the cat.
        new("theatre_spot", "backgrounds/theatre_spot_cat.svg", "cat"),
        // Quorrin wants to set the fog free.
        new("lane_shop_fog_uncorked", "backgrounds/lane_shop_fog.svg", "bottle_cork", "flask_cork"),
        // The audience rises to its feet before the sun goes red.
        new("rooftop_standing", "backgrounds/rooftop_blush.svg", "blush_sky", "blush_sun", "blush_sea"),
        // Both captains are on board, except on Keddo's card, where he stands in front of the boats.
        new("quay_bump", "backgrounds/quay_regatta.svg") { Added = ["keddo", "tuvrik"] },
        // The two boats come out of the fog as one.
        new("quay_one_boat", "backgrounds/quay_regatta.svg", "fleet", "bump")
        {
            Added = ["keddo", "tuvrik", "paint", "fog_behind", "fog_before"],
        },
        // All of Lantern Lane looks out, and no lantern hangs before a face.
        new("lanes_faces", "backgrounds/lanes.svg", "lantern_left", "lantern_right") { Added = ["neighbours", "balcony"] },
        // The clockmaker's: sixty clocks.
        new("lane_shop_clocks", "backgrounds/lane_shop.svg", "wares", "low_wares", "top_wares", "window_hats", "window_linen")
        {
            Added = ["shelf_clocks", "top_clocks", "window_clocks", "wall_clocks"],
        },
        // The hatter's.
        new("lane_shop_hats", "backgrounds/lane_shop.svg", "clocks", "linen", "low_linen", "window_linen")
        {
            Added = ["shelf_hats", "wall_hats"],
        },
        // Tavrin calls from the hairdresser's.
        new("lane_shop_mirrors", "backgrounds/lane_shop.svg", "clocks") { Added = ["mirrors"] },
    ];

    /// <summary>For <see cref="Recipe.Facts"/>: the file alone does not tell what is left out or added.</summary>
    public string Facts => string.Join(' ', [.. LeftOut, .. Added]);

    public static IEnumerable<Place> All(Source source) =>
        source
            .Files("backgrounds", "*.svg")
            .Select(file => new Place(Path.GetFileNameWithoutExtension(file), file))
            .Concat(variants);

    public Svg Drawing(Source source) =>
        Added.Aggregate(source.Drawing(File).Without(LeftOut), (drawing, id) => drawing.Shown(id));
}
