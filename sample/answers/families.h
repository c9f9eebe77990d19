// One line a file of this folder, by name. Each defines `void addNAME(Answers& answers)`.
FAMILY(Clock)
FAMILY(Halls)
FAMILY(Login)
FAMILY(Rooms)
FAMILY(Storage)
FAMILY(Zones)
