namespace Velmor.Startup;

/// <summary>A word that stands here twice is drawn twice as often.</summary>
public static partial class RandomNicknameGenerator
{
    private static readonly string[] s_separators = ["00", "'O'", "", "von", "of", "di", "de"];

    private static readonly string[] s_names =
    [
        "Abbigail", "Abbie", "Abe", "Alen", "Anne", "Alfred", "Bat", "Betty", "Bob", "Bernie", "Bo", "Bobbie", "Boxer", "Cedric", "Celine", "Carmine",
        "Caleb", "Carlyle", "Cal", "Delilah", "Dorian", "Dan", "Din", "Dmitri", "Daniel", "Dale", "Emilio", "Emily", "Em", "Emma", "Eve", "Eleanor",
        "Etta", "Everett", "Ferdinand", "Fern", "Filippa", "Freya", "Fran", "Fay", "Flip", "Fury", "Garret", "Garry", "Gina", "Glitter", "Gllittery",
        "Gloria", "Gritty", "Grizzly", "Gil", "Gilbert", "Gabe", "Hawk", "Helga", "Hilda", "Hill", "Horace", "Horatio", "Hugo", "Hoss", "Humberto",
        "Hana", "Hannah", "Indie", "Indigo", "Ivan", "Ivy", "Ivar", "Izzy", "Irma", "Imogen", "Jack", "Jasper", "Jimmy", "Jim", "Joe", "Jebediah",
        "Jill", "Jazz", "Jovial", "Kai", "Kaiden", "Kayla", "Kimchi", "King", "Kal", "Kim", "Ken", "Krusty", "Lorelai", "Lucy", "Loeb", "Latifah",
        "LaBrie", "Larkin", "Mickey", "Milhouse", "Milly", "Melvin", "Mel", "Meg", "Maggie", "Maeve", "Nancy", "Nice", "Nomad", "Norbert", "Norman",
        "Nico", "Nick", "Nicholas", "Norm", "Olive", "Olivia", "Olliver", "Otto", "Ozzy", "Owen", "Omar", "Patrick", "Pete", "Peter", "Phoenix",
        "Pam", "Paisley", "Percival", "Quoka", "Quinn", "Quentin", "Rango", "Ringo", "Robert", "Rob", "Roberta", "Ron", "Ray", "Rolly", "Salamanca",
        "Sally", "Sal", "Sam", "Sigmund", "Syd", "Tammy", "Timmy", "Tim", "Torro", "Tara", "Umberto", "Una", "Uwe", "Uri", "Ugo", "Warhol", "Warwick",
        "Wanda", "Yolanda", "Zara", "Zed",
    ];

    private static readonly string[] s_adjectives =
    [
        "Anti", "Ancient", "Avian", "Allegoric", "Animalist", "Amber", "Agrarian", "Alpine", "Blue", "Bored", "Bottled", "Bright", "Bludgeoning",
        "Blunt", "Boxing", "Better", "Big", "Blazing", "Canned", "Cheerful", "Cobble", "Colorful", "Changing", "Cimmerian", "Clobbering", "Coling",
        "Coiled", "Cool", "Cold", "Contoured", "Catastrophic", "Catlike", "Cacophonic", "Devilish", "Dwarven", "Doomed", "Digging", "Dreaded",
        "Dastardly", "Dancing", "Double", "Dazed", "Dizzy", "Evil", "Eccentric", "Electric", "Elven", "Encyclopedic", "Elite", "Ex", "Excellent",
        "Enemy", "Epic", "Exotic", "Extreme", "Flying", "Friendly", "Frost", "Furious", "Fungal", "Fruity", "Fizzy", "Floating", "Focal", "Feline",
        "Feathered", "Genius", "Giga", "Gargantuan", "Glib", "Gud", "Good", "Grizzly", "Glum", "Gloomy", "Gleeful", "Humble", "Honorous", "High",
        "Honoured", "Hale", "Hungry", "Hunting", "Hardened", "Identity", "Indigo", "Immortal", "Imperial", "Invisible", "Invading", "Ill", "Jammed",
        "Jazzy", "Jet", "Jovial", "Jolted", "Jittery", "Joyful", "King", "Kingly", "Kind", "Kicking", "Keen", "Lavish", "Lazy", "Lit", "Light",
        "Lordly", "Lucky", "Lanky", "Lizard", "Malicious", "Master", "Mega", "Mighty", "Mournful", "Maximal", "Minimal", "Missing", "Magic",
        "Magical", "Mean", "Manic", "Mid", "Natural", "Nautical", "Negative", "Nemean", "New", "Normal", "Noble", "Northern", "Olive", "Omega",
        "Omni", "Opal", "Orange", "Oval", "Ominous", "Original", "Ornerous", "Optical", "Overt", "Ozone", "Octo", "Octa", "Painted", "Party", "Pawn",
        "Peaceful", "Poison", "Powerful", "Pre", "Pinned", "Peaceful", "Pacifist", "Pop", "Qubic", "Quick", "Quantum", "Rhino", "Rich", "Roaring",
        "Robot", "Rogue", "Rotating", "Red", "Roman", "Rigged", "Reed", "Real", "Serious", "Seventh", "Solemn", "Space", "Sole", "Solar", "Sugary",
        "Signed", "Sweet", "Talented", "Telescopic", "Total", "Tall", "Tele", "Tin", "Tar", "Third", "Targetted", "Top", "Upper", "Under", "Umbran",
        "Utilitarian", "Uggly", "Un", "Valiant", "Varied", "Veiled", "Vigorous", "Watery", "Wonderful", "xTreme", "Young", "Zoned",
    ];

    private static readonly string[] s_nicknames =
    [
        "Albatros", "Alcove", "Appricot", "Attacker", "Army", "Abe", "Aggro", "Antsy", "Blob", "Bruiser", "Bubble", "Bubbles", "Brigadier", "Briggs",
        "Bungie", "Butters", "Bo", "Bad", "Blade", "Centurion", "Cal", "Cog", "Cat", "Clam", "Candy", "Compadre", "Clip", "Dino", "Dinosaur", "Donut",
        "Echo", "Ekko", "Elf", "Enemy", "Fighter", "Genius", "Hammer", "Hunter", "International", "Jackrabbit", "Jazz", "Jell'o", "Jellyfish",
        "Jotun", "Kangaroo", "King", "Knight", "Lemon", "Librarian", "Light", "Lizard", "Lobster", "Lock", "Lord", "Maestro", "Mage", "Master",
        "Menace", "Mighty", "Monster", "Moonlight", "Mouse", "Mouse", "Mouser", "Mutant", "Narwhal", "Omega", "Omni", "Orange", "Oranguatan",
        "Overlord", "Panther", "Parsley", "Partner", "Pasta", "Pinata", "Piranha", "Pogo", "Poster", "Quasar", "Raptor", "Rhino", "Robot", "Rogue",
        "Shadow", "Singularity", "Slick", "Son", "Sword", "Target", "Thor", "Thunder", "Tiki", "Torpedo", "Tourist", "Upstart", "Usurper", "Vagabond",
        "Vagabundo", "Veil", "Voice", "Warlord", "Whisper", "Wind", "Wizard", "Wonder", "World", "Yakuza", "Yeoman", "Young", "Whale", "Whisper",
        "Aviator", "Stingray",
    ];
}
