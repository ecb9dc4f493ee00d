#!/usr/bin/env python3
"""Writes the code lists of languages, countries, areas and scripts: the files that the game reads their names
from, the enumerations of src/Framework/Localization/Locales, and the codes of the
videos' sound tracks. Taken from Debian's package iso-codes; see content/LICENSES.md.

    apt install iso-codes && tools/LocaleData/make.py
"""
import json
import textwrap
from pathlib import Path

ROOT = Path(__file__).resolve().parents[2]
DATA = ROOT / "content/configs/Configs/Localization"
CODE = ROOT / "src/Framework/Localization/Locales"
ISO = Path("/usr/share/iso-codes/json")

# The United Nations' groups of countries, and two islands without a code of their own in ISO 3166.
AREAS = {
    "001": "World", "002": "Africa", "003": "North America", "005": "South America", "009": "Oceania",
    "011": "Western Africa", "013": "Central America", "014": "Eastern Africa", "015": "Northern Africa",
    "017": "Middle Africa", "018": "Southern Africa", "019": "Americas", "021": "Northern America", "029": "Caribbean",
    "030": "Eastern Asia", "034": "Southern Asia", "035": "South-eastern Asia", "039": "Southern Europe",
    "053": "Australia and New Zealand", "054": "Melanesia", "057": "Micronesia", "061": "Polynesia", "142": "Asia",
    "143": "Central Asia", "145": "Western Asia", "150": "Europe", "151": "Eastern Europe", "154": "Northern Europe",
    "155": "Western Europe", "202": "Sub-Saharan Africa", "419": "Latin America and the Caribbean",
    "680": "Sark", "830": "Channel Islands",
}

# Scripts that the package lacks.
NEW_SCRIPTS = {
    "Cpmn": ("402", "Cypro-Minoan"), "Dogr": ("328", "Dogra"), "Elym": ("128", "Elymaic"), "Gong": ("312", "Gunjala Gondi"),
    "Gonm": ("313", "Masaram Gondi"), "Hmnp": ("451", "Nyiakeng Puachue Hmong"), "Maka": ("366", "Makasar"),
    "Medf": ("265", "Medefaidrin"), "Nand": ("311", "Nandinagari"), "Nkdb": ("085", "Naxi Dongba"),
    "Rohg": ("167", "Hanifi Rohingya"), "Shui": ("530", "Shuishu"), "Sogd": ("141", "Sogdian"), "Sogo": ("142", "Old Sogdian"),
    "Soyo": ("329", "Soyombo"), "Wcho": ("283", "Wancho"), "Zanb": ("339", "Zanabazar Square"),
}


def read(standard, member):
    return json.loads((ISO / f"iso_{standard}.json").read_text("utf-8"))[member]


def write(file, member, entries):
    rows = ",\n".join("    " + json.dumps(entry, ensure_ascii=False) for entry in entries)
    (DATA / f"{file}.json").write_text(f'{{\n  "{member}": [\n{rows}\n  ]\n}}\n', "utf-8")


def enum(name, codes):
    rows = textwrap.wrap(", ".join(["None", *codes]) + ",", 120)
    return f"        public enum {name}\n        {{\n" + "".join(f"            {row}\n" for row in rows) + "        }\n"


def holder(name, standards):
    body = "\n".join(f"    public static class {standard}\n    {{\n" + "\n".join(enums) + "    }\n" for standard, enums in standards)
    (CODE / f"{name}.cs").write_text(
        "// Made by tools/LocaleData/make.py.\n\nnamespace Korvo.Localization.Locales;\n\n"
        f"public static class {name}\n{{\n{body}}}\n", "utf-8")


languages = [{"Name": entry["name"],
              "Alpha2": entry.get("alpha_2", "").upper(),
              # the last one is a range: its first code stands for all
              "Alpha3B": entry.get("bibliographic", entry["alpha_3"])[:3].upper(),
              "Alpha3T": entry["alpha_3"].upper() if "bibliographic" in entry else ""}
             for entry in read("639-2", "639-2")]
languages = [{key: value for key, value in entry.items() if value} for entry in languages]
languages.sort(key=lambda entry: entry["Alpha3B"])

regions = [{"Name": entry.get("common_name", entry["name"]), "Alpha2": entry["alpha_2"], "Alpha3": entry["alpha_3"],
            "Numeric": "_" + entry["numeric"]} for entry in read("3166-1", "3166-1")]
regions.sort(key=lambda entry: entry["Alpha2"])

scripts = {entry["alpha_4"]: (entry["numeric"], entry["name"]) for entry in read("15924", "15924")} | NEW_SCRIPTS
# the standard's own list has these two in this order
names = sorted(scripts, key=lambda code: {"Plrd": "Piqc"}.get(code, code))

DATA.mkdir(parents=True, exist_ok=True)
CODE.mkdir(parents=True, exist_ok=True)
write("ISO-639", "ISO-639", languages)
write("ISO-3166", "ISO-3166", regions)
write("UN-M49", "UN-M.49", [{"Name": name, "Numeric": "_" + number} for number, name in AREAS.items()])
write("ISO-15924", "ISO-15924", [{"Name": scripts[code][1], "Alpha4": code.upper()} for code in names])


def codes(entries, field):
    return sorted(entry[field] for entry in entries if field in entry)


numbers = codes(regions, "Numeric")
holder("LanguageCodes", [
    ("ISO6391", [enum("Alpha2", codes(languages, "Alpha2"))]),
    ("ISO6392", [enum("Alpha3B", codes(languages, "Alpha3B")), enum("Alpha3T", codes(languages, "Alpha3T"))])])
holder("RegionCodes", [
    ("ISO31662", [enum("Alpha2", codes(regions, "Alpha2")), enum("Alpha3", codes(regions, "Alpha3")), enum("Numeric", numbers)]),
    ("UNM49", [enum("Numeric", sorted(numbers + ["_" + number for number in AREAS]))])])
holder("ScriptCodes", [
    ("ISO15924", [enum("Alpha4", [code.upper() for code in names]), enum("Numeric", sorted("_" + scripts[code][0] for code in names))])])


def constants(name, values):
    rows = textwrap.wrap(", ".join(f'{code.upper()}~=~"{code.lower()}"' for code in sorted(set(values))) + ";", 120)
    return f"    public static class {name}\n    {{\n        public const string\n" + "".join(f"            {row}\n" for row in rows).replace("~", " ") + "    }\n"


# a track may also name a group of languages
groups = [entry["alpha_3"].upper() for entry in read("639-5", "639-5")]
(ROOT / "src/Framework/Shell/Video/Resources/Languages.Codes.cs").write_text(
    "// Made by tools/LocaleData/make.py.\n\nnamespace KorvoStudios.Videos.Utilities;\n\npublic static partial class Languages\n{\n"
    + constants("ISO6391", codes(languages, "Alpha2") + ["BH", "RC"]) + "\n"
    + constants("ISO6392", codes(languages, "Alpha3B") + codes(languages, "Alpha3T") + groups) + "}\n", "utf-8")
